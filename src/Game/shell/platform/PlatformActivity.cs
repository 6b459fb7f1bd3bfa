/// <summary>
/// The platform's side of the program. Its operations are called by name; what takes time answers later, by a text sent to an
/// operation of the object <see cref="Platform.HostName"/>.
/// </summary>
[ForScripts]
public abstract class PlatformActivity
{
    /// <summary>Null for operations without an answer. One that the platform lacks is an error.</summary>
    [NotForScripts]
    public abstract object? Call(string operation, params ReadOnlySpan<object?> arguments);
}
