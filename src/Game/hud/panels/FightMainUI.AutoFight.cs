/// <summary>
/// Auto-fight: the hero fights by itself until the player presses a skill, and again after a while without input.
/// </summary>
public sealed partial class FightMainUI
{
    private const float ForEver = 1000000;

    private readonly Dictionary<int, bool> canUseSkillInHang = [];
    private List<int> autoFightList = [];
    private ConfigSerDataAutoFight? autoFight;
    private bool inHang;

    /// <summary>Whether the hero's level allows auto-fight.</summary>
    private bool canHang;
    private int nextSkillId = -1;

    public bool GetInHang() => inHang;

    public bool GetCanHang() => canHang;

    /// <summary>The skills that auto-fight may use for the hero's class.</summary>
    public List<int> GetAutoFightList() => autoFightList;

    public Dictionary<int, bool> GetCanUseSkillInHang() => canUseSkillInHang;

    public void SetHangSkill(int skillId, bool isOn) => canUseSkillInHang[skillId] = isOn;

    /// <summary>Whether auto-fight may use the skill; false for skills without a switch.</summary>
    public bool CanUseSkillInHang(int skillId) => canUseSkillInHang.GetValueOrDefault(skillId);

    /// <summary>Sets the values from the server; a panel that is open doesn't show them yet.</summary>
    /// <param name="arr">The skills that are switched off; null resets all switches.</param>
    public void SetHangValue(bool open, int[]? arr)
    {
        inHang = open;
        if (arr is null) canUseSkillInHang.Clear();
        foreach (var skillId in arr ?? []) canUseSkillInHang[skillId] = false;
    }

    /// <summary>Stops auto-fight after a press of the player: for a while if it is switched on, otherwise for good.</summary>
    public void StopHang()
    {
        if (entityRole is null || ScenesManager.Instance.currSceneType != SceneType.Fight) return;
        if (inHang)
        {
            entityRole.StopHang((autoFight?.RecoveryTime ?? 0) / Constants.UnitOfTime + 0.001f);
            return;
        }
        entityRole.StopHang(ForEver);
        // Last, since scripts are told of the path's end, and may leave the fight then.
        entityRole.StopPath();
    }

    /// <summary>Sends the switches to the server.</summary>
    public void SyncHangValue()
    {
        int[] off = [.. canUseSkillInHang.Where(static skill => !skill.Value).Select(static skill => skill.Key)];
        OtherModel.GetInstance()?.TosFightHangUp(inHang, off);
    }

    /// <summary>The skill that the player pressed during auto-fight but that couldn't be used yet; -1 for none.</summary>
    public int GetNextSkillId() => nextSkillId;

    public void SetNextSkillId(int id)
    {
        if (inHang) nextSkillId = id;
    }

    private void InitHangData(EntityRole role)
    {
        autoFight = ConfigHelper<ConfigSerDataAutoFight>.Default[role.entityData.career];
        autoFightList = [.. autoFight?.SkillList ?? []];
        if (FightUIManager.FightUIType == FightType.FIGHT_TYPE_MONI_3V3) inHang = true;
        canHang = role.level >= CommonConfigs.GetInt("AutoFightLevel");
        BeginOrStopHang();
    }

    private void BeginOrStopHang()
    {
        if (inHang) entityRole?.BeginHang(0);
        else StopHang();
    }

    /// <summary>A hero that was removed and revived would begin auto-fight by itself after a while.</summary>
    private void OnBornAgain(EntityBase entity)
    {
        if (entity == entityRole) BeginOrStopHang();
    }

    private void OnUseSkill(int skillId)
    {
        if (skillId == nextSkillId) nextSkillId = -1;
    }

    private void onClickBtnAuto(SceneObject target, UiEvent? data)
    {
        if (!canHang)
        {
            QuickTips.ShowQuickTipsToLua_1("AUTO_FIGHT_NO_LEVEL", CommonConfigs.GetString("AutoFightLevel"));
            return;
        }
        inHang = !inHang;
        BeginOrStopHang();
        for (var i = 1; i <= SkillSlots; i++) btnSkillDic.GetValueOrDefault(i)?.RefreshHangInfo();
        SyncHangValue();
        RefreshAuto();
    }

    private void RefreshAuto()
    {
        SpriteManager.Instance.SetImage(autoBtnImg, canHang && inHang ? "icon_guaji" : "icon_shoudong", true);
        SpriteManager.Instance.SetImageGray(autoBtnImg, !canHang);
        if (!canHang) return;
        if (!inHang) QuickTips.ShowQuickTipsToLua("FIGHT_AUTO_END");
        else if (FightUIManager.FightUIType != FightType.FIGHT_TYPE_JUNIOR_SPECIAL)
            QuickTips.ShowQuickTipsToLua("FIGHT_AUTO_START");
    }
}
