/// <summary>Marks who registers frame actions: the object itself is the key of its actions.</summary>
public interface ITimer;
