/// <summary>Marks an object of the scene as belonging to the log's tools.</summary>
public sealed class GameLogHierarchy : Component;
