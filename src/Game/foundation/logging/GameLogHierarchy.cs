/// <summary>Marks an object of the scene as one of the log's tools.</summary>
public sealed class GameLogHierarchy : Component;
