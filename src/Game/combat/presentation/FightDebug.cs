/// <summary>The debug page that chooses how fights make their damage effects.</summary>
public sealed class FightDebug : IDebugMenu
{
    public string GetPageName() => "FightInfo";

    public Action<bool> GetDrawMenuCB() => DrawMenu;

    public Func<string>? GetDrawInfoCB() => null;

    public bool IsShowInfoByDefalut() => false;

    public void OnUpdate() { }

    public IEnumerator<Wait>? OnStart() => null;

    /// <summary>
    /// Offers one toggle for each value of the enum, so a new policy appears here by itself.
    /// </summary>
    private static void DrawMenu(bool isDebugging)
    {
        ToolGui.BeginRow();
        ToolGui.Label("DamageEffectPolicy: ");
        foreach (var choice in Enum.GetValues<DamageEffectPolicy>())
        {
            // The current policy is read again for each toggle, so a change made by one already
            // shows in those drawn after it.
            if (ToolGui.Toggle(VisionProcesser.GetDamageEffectPolicy() == choice, choice.ToString()))
                VisionProcesser.ChangeDamageEffectPolicy(choice);
        }
        ToolGui.EndRow();
    }
}
