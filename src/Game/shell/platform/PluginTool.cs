using System.Globalization;

/// <summary>All calls to the platform's activity go through this class.</summary>
[ForScripts]
public sealed class PluginTool : Singleton<PluginTool>
{
    /// <summary>Null before <see cref="Init"/>, and if the platform has no activity.</summary>
    public PlatformActivity? activity;

    /// <summary>Finds the activity; false if there is none, or if it is set already.</summary>
    public bool Init()
    {
        if (activity is not null || Platform.Activity is null) return false;
        activity = Platform.Activity;
        return true;
    }

    /// <summary>The result of an operation; `neutral` without an activity.</summary>
    [NotForScripts]
    public static T Ask<T>(string operation, T neutral, params ReadOnlySpan<object?> arguments) =>
        Instance.activity?.Call(operation, arguments) switch
        {
            null => neutral,
            T answer => answer,
            var answer => (T)Convert.ChangeType(answer, typeof(T), CultureInfo.InvariantCulture),
        };

    /// <summary>Calls an operation without a result; does nothing without an activity.</summary>
    [NotForScripts]
    public static void Tell(string operation, params ReadOnlySpan<object?> arguments) =>
        Instance.activity?.Call(operation, arguments);
}
