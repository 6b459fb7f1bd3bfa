/// <summary>Marks the owner of frame actions. The object itself is the key of its actions.</summary>
public interface ITimer;
