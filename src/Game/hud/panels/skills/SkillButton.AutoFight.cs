/// <summary>The switch that allows auto-fight to use the skill.</summary>
public sealed partial class SkillButton
{
    private int skillAutoLevelLimit = 1;
    private SceneObject? _hangGo;
    private SceneObject? _hangNoUseGo;
    private UiToggle? _hangUseToggle;

    /// <summary>
    /// Shows the panel's switch for the equipped skill, for which the AI asks also while another one replaces it.
    /// Stores the shown value there.
    /// </summary>
    public void RefreshHangInfo()
    {
        if (_hangGo is null) return;
        var panel = FightMainUI.Instance;
        var isUseful = panel.GetAutoFightList().Contains(equippedId);
        _hangGo.Active = panel.GetInHang() && IsAutoOpen(role, skillAutoLevelLimit) && IsOpen;
        _hangNoUseGo!.Active = !isUseful;
        _hangUseToggle!.SetQuietly(panel.GetCanUseSkillInHang().TryGetValue(equippedId, out var isOn) ? isOn : isUseful);
        panel.SetHangSkill(equippedId, _hangUseToggle.IsOn);
    }

    private void InitHangUI(SceneObject? tf)
    {
        if (tf is null) return;
        _hangGo = tf;
        (_hangNoUseGo, _hangUseToggle) = (tf.Find("HangNoUse")!, tf.Find("HangUse")!.Get<UiToggle>()!);
        _hangUseToggle.Changed += OnClickHangUse;
        RefreshHangInfo();
    }

    private void OnClickHangUse(bool isOn)
    {
        FightMainUI.Instance.SetHangSkill(equippedId, isOn);
        FightMainUI.Instance.SyncHangValue();
    }
}
