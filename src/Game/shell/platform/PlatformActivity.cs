/// <summary>
/// The platform's side of the program, whose operations are called by name. An operation that takes time answers later, with a
/// text for a method of the object <see cref="Platform.HostName"/>.
/// </summary>
[ForScripts]
public abstract class PlatformActivity
{
    /// <summary>Calls an operation; null if it has no result. Throws for an unknown operation.</summary>
    [NotForScripts]
    public abstract object? Call(string operation, params ReadOnlySpan<object?> arguments);
}
