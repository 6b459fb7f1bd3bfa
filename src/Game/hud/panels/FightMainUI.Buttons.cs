using UIExtend;

/// <summary>The six skill buttons and the switch for auto-fight.</summary>
public sealed partial class FightMainUI
{
    private const int SkillSlots = 4;
    private const int Buttons = 6;
    private const string UnlockEffect = "t_ui_jinengjiesuo_fx";
    private const int UnlockDepth = 11;

    /// <summary>The buttons' names and the positions of their skills among the equipped ones.</summary>
    private static readonly (string Name, SkillButton.SkillPos Pos)[] Slots =
    [
        ("btnSkill1", SkillButton.SkillPos.first), ("btnSkill2", SkillButton.SkillPos.second),
        ("btnSkill3", SkillButton.SkillPos.third), ("btnSkill4", SkillButton.SkillPos.fourth),
        ("btnNormal", SkillButton.SkillPos.normal), ("btnJump", SkillButton.SkillPos.jump),
    ];

    /// <summary>By slot, from 1 on; null for an empty slot.</summary>
    private readonly Dictionary<int, SkillButton?> btnSkillDic = [];

    private UiRect? skillButtonsTf;
    private float m_buttonsY;
    private SceneObject? autoTf;
    private UiImage? autoBtnImg;
    private UIEffectForCore? m_effect;

    /// <summary>The level that the hero has just reached, which is celebrated once.</summary>
    private int _roleNewLevel;

    public void SetNewLevel(int level) => _roleNewLevel = level;

    private void InitSkillUI(EntityRole role)
    {
        var group = sceneObject!.Find("SkillButtons")!;
        skillButtonsTf = group.Rect!;
        m_buttonsY = skillButtonsTf.AnchoredPosition.Y;
        autoTf = group.Find("Auto")!;
        var skillInUse = EquippedSkills(role);
        var (openLimits, autoLimits) = (CommonConfigs.SkillBtnOpenLevelLimit, CommonConfigs.SkillBtnAutoLevelLimit);
        if (Global.Instance.roleId > 0) ShowLockedSkills(role, skillInUse, openLimits, group);
        for (var i = 0; i < Buttons; i++)
        {
            var (button, skillId, pos) = (group.Find(Slots[i].Name), skillInUse[i], Slots[i].Pos);
            btnSkillDic[i + 1] = i < SkillSlots
                ? SkillButton.AddTo(button, skillId, 1, pos, autoTf.Find($"Hang_{i + 1}"), openLimits[i], autoLimits[i + 1])
                : SkillButton.AddTo(button, skillId, 1, pos, null, 0, 0);
        }
        if (FightUIManager.FightUIType == FightType.FIGHT_TYPE_JUNIOR_SPECIAL)
        {
            foreach (var (name, pos) in Slots)
                if (pos != SkillButton.SkillPos.normal) group.Find(name)?.Active = false;
            autoTf.Active = false;
        }
        var auto = autoTf.Find("btnAuto")!;
        autoBtnImg = auto.Get<UiImage>();
        RefreshAuto();
        auto.Active = role.level >= autoLimits[0] && FightUIManager.FightUIType != FightType.FIGHT_TYPE_MONI_3V3;
        UIEventHandlerBase.AddSingleListener(auto, UIEventType.ON_POINTER_CLICK, onClickBtnAuto);
    }

    /// <summary>The hero's equipped skills. It is the hero's own array, so changes to it change the hero.</summary>
    private static int[] EquippedSkills(EntityRole role)
    {
        var skills = role.entityData.skillInUse ?? [];
        if (skills.Length < Buttons) Array.Resize(ref skills, Buttons);
        return role.entityData.skillInUse = skills;
    }

    /// <summary>Locked slots show the skill that a later level unlocks; a slot that the new level unlocked shines.</summary>
    private void ShowLockedSkills(EntityRole role, int[] skillInUse, int[] openLimits, SceneObject group)
    {
        if (SkillButton.IsSkillOpen(role, openLimits[^1])) return;
        int[]? coming = null;
        for (var i = 0; i < SkillSlots; i++)
        {
            if (skillInUse[i] == 0 && !SkillButton.IsSkillOpen(role, openLimits[i]))
            {
                coming ??= CommonConfigs.GetSkillOpenList(
                    ConfigHelper<ConfigSerDataHero>.Default[role.entityData.career]?.Race ?? 0);
                skillInUse[i] = coming[i];
            }
            if (_roleNewLevel != openLimits[i] || _roleNewLevel != role.level || skillInUse[i] <= 0) continue;
            _roleNewLevel = 0;
            m_effect = new UIEffectForCore(UnlockEffect, UnlockDepth, group.Find(Slots[i].Name)!, Vector3.Zero, null);
        }
    }
}
