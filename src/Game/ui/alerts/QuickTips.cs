namespace com.game.uiBase;

/// <summary>Short messages that rise and fade. The scripts show the texts that the core sends them.</summary>
public static partial class QuickTips
{
    /// <summary>Lets the scripts show a text of the "Tips" table; unknown keys are ignored.</summary>
    public static void ShowQuickTipsToLua(string key) => SendToLua(TipOf(key));

    /// <summary>Like `ShowQuickTipsToLua`, with a value for the placeholder "{0}".</summary>
    public static void ShowQuickTipsToLua_1(string key, object? param_1) =>
        SendToLua(StringUtils.SafeFormat(TipOf(key), [param_1]));

    internal static void SendToLua(string? tip)
    {
        if (!string.IsNullOrEmpty(tip)) CoreDispatcher.DispatchToLua(CoreEvent.LUA_SHOW_QUICK_TIPS, tip);
    }

    internal static string? TipOf(string key) => ConfigHelper<ConfigSerDataTips>.Default.Find(key)?.Tip;
}
