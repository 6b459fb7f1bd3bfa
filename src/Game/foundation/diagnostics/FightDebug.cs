using Engine;

/// <summary>The debug page that chooses how fights make their damage effects.</summary>
public sealed class FightDebug : IDebugMenu
{
    // Gap: becomes the policy of the fight's presentation once that is built; until then a choice only shows here.
    private static DamageEffectPolicy policy = DamageEffectPolicy.Recycle;

    public string GetPageName() => "FightInfo";

    public Action<bool> GetDrawMenuCB() => DrawMenu;

    public Func<string>? GetDrawInfoCB() => null;

    public bool IsShowInfoByDefalut() => false;

    public void OnUpdate() { }

    public IEnumerator<Wait>? OnStart() => null;

    private static void DrawMenu(bool isDebugging)
    {
        ToolGui.BeginRow();
        ToolGui.Label("DamageEffectPolicy: ");
        foreach (var choice in Enum.GetValues<DamageEffectPolicy>())
            if (ToolGui.Toggle(policy == choice, choice.ToString()) && policy != choice) policy = choice;
        ToolGui.EndRow();
    }
}
