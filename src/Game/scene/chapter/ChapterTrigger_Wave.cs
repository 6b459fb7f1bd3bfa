namespace MORV.SceneExt;

/// <summary>Sends groups of monsters into the fight, one group or several.</summary>
public abstract class ChapterTrigger_Wave(ChapterTriggerType type) : ChapterTriggerBase(type)
{
    // Keys of the values in the fight's start that change its monsters.
    private const int LevelKey = 998;
    private const int BuffKey = 999;
    private const int BuffCountKey = 1000;

    /// <summary>The hero class for which each group appears; 0 for all.</summary>
    public int[] careerArray = [];

    public override void ExecuteChapterTrigger(int loop)
    {
        if (ChapterUtils.OwnFight is not { IsFinished: false, areaRoot: { } areas } fight) return;
        var strength = StrengthIn(fight);
        var place = 0;
        foreach (var group in GetGroups(loop))
        {
            if (!ChapterConditionBase.JudgeCareerCondition(careerArray[place++]) || group is null) continue;
            var count = group.countData.RandomValue();
            for (var i = 0; i < count; i++) Send(group, fight, areas, strength, loop);
            if (count > 0 && group.Next == 0) return;
        }
    }

    /// <summary>The groups in the order in which they are tried; null for a missing row.</summary>
    protected abstract IEnumerable<CustomDataMonsterGroup?> GetGroups(int loop);

    private void Send(CustomDataMonsterGroup group, SceneFight fight, AreaRootData areas, Strength strength, int loop)
    {
        if (ScenesManager.WrapGroupToEntityData(group, strength.Level) is not { } data) return;
        data.level = group.levelData.RandomValue(strength.Level);
        data.bornPos = areas.RandomArea(fight, group, out var face, out var area);
        data.bornFace = face;
        (data.isServerCtrl, data.isNeedSync) = (false, false);
        data.groupID = ChapterUtils.GroupOf(nodeIndex, loop);
        // Monsters of the same area attack together: aggro of one is aggro of all.
        data.aiAggroGroupId = data.groupID * 100 + area;
        if (fight.AddEntity(data) is { } monster && strength is { Buff: > 0, BuffCount: > 0 })
            BufferProcesser.AddBufferToSelf(monster, strength.Buff, strength.BuffCount);
    }

    private static Strength StrengthIn(SceneFight fight)
    {
        var strength = new Strength(fight.GetEntityRole()?.level ?? 0, 0, 0);
        foreach (var extra in fight.Extras)
        {
            strength = extra.key switch
            {
                LevelKey => strength with { Level = extra.value },
                BuffKey => strength with { Buff = extra.value },
                BuffCountKey => strength with { BuffCount = extra.value },
                _ => strength,
            };
        }
        return strength;
    }

    private readonly record struct Strength(int Level, int Buff, int BuffCount);
}
