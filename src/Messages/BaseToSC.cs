namespace Client;

/// <summary>The base of every message class.</summary>
public abstract class BaseToSC
{
    /// <summary>The class's own number. A message travels under its registry id instead, which can differ.</summary>
    public abstract int __ID { get; }
}
