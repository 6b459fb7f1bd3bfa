namespace Engine;

/// <summary>
/// An object that is loaded or created once and then shown, played or read by others. A destroyed asset counts as missing.
/// </summary>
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

    /// <summary>Frees unmanaged resources. Called once.</summary>
    protected virtual void Release() { }
}
