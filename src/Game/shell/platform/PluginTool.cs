using System.Globalization;

/// <summary>The one way to the platform's activity.</summary>
[ForScripts]
public sealed class PluginTool : Singleton<PluginTool>
{
    /// <summary>Null where the platform has none, and before <see cref="Init"/>.</summary>
    public PlatformActivity? activity;

    /// <summary>Takes hold of the activity; false when there is none, or when it is held already.</summary>
    public bool Init()
    {
        if (activity is not null || Platform.Activity is null) return false;
        activity = Platform.Activity;
        return true;
    }

    /// <summary>The activity's answer, or the neutral value without an activity.</summary>
    [NotForScripts]
    public static T Ask<T>(string operation, T neutral, params ReadOnlySpan<object?> arguments) =>
        Instance.activity?.Call(operation, arguments) switch
        {
            null => neutral,
            T answer => answer,
            var answer => (T)Convert.ChangeType(answer, typeof(T), CultureInfo.InvariantCulture),
        };

    /// <summary>Nothing happens without an activity.</summary>
    [NotForScripts]
    public static void Tell(string operation, params ReadOnlySpan<object?> arguments) =>
        Instance.activity?.Call(operation, arguments);
}
