namespace Engine;

/// <summary>Something loaded or made that objects show, play or read. A destroyed asset reads as missing.</summary>
[ForScripts]
public abstract class Asset : Destroyable
{
    public string Name { get; set; } = "";

    public void Destroy()
    {
        if (IsDestroyed) return;
        IsDestroyed = true;
        Release();
    }

    public override string ToString() => $"{GetType().Name} {Name}";

    /// <summary>Frees what lies outside managed memory. Called once.</summary>
    protected virtual void Release() { }
}
