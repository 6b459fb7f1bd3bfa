/*
 * Builds entity records in layers: `WrapCharToEntityData` gives the looks and sizes of a figure,
 * `GetSceneEntityConfig` adds the values for fighting, and `WrapGroupToEntityData` picks a random
 * fighter of a group and overrides some of them. Each layer returns null if the one below finds no
 * row, so callers must check the result. `RemoveEntity` serves the other end of an entity's life.
 */
namespace MORV.SceneExt;

/// <summary>Creates entity records from the rows of the design tables.</summary>
public sealed partial class ScenesManager
{
    /// <summary>The record of a figure that doesn't fight; null if the row is missing.</summary>
    public static EntityData? WrapCharToEntityData(int charConfigId)
    {
        if (GetConfigChar(charConfigId) is not { } row) return null;
        // A new record for each call, which lets the layers above write into it without changing
        // another caller's record.
        var data = new EntityData
        {
            entityType = (EntityType)row.Type,
            career = row.Career,
            controllerId = row.ControlId,
            modelId = row.ModelId,
            bodySkinId = row.BodySkinId,
            bodyMatId = row.BodyMatId is [var body, ..] ? body : 0,
            weaponSkinId = row.WeaponSkinId,
            weaponMatId = row.WeaponMatId,
            wingId = row.WingId,
            modelEffect = row.EffectOfPoints,
            bodySize = row.GetBodySize(),
            boxSize = row.GetBoxSize(),
            bornConfId = row.BornId,
            dieConfId = row.DieId,
            soundConfId = row.SoundId,
            buildType = row.BuildType,
            breakBleedEffect = row.BreakBleedEffect,
            isShadow = row.IsShadow,
            scale = row.Scale,
        };
        // Six zeros to start with. They last only for direct callers, since `GetSceneEntityConfig`
        // replaces `display` with the row's own.
        if (data.entityType == EntityType.Building) data.display = new int[6];
        // The result thus depends on the HUD scene type at the time of the call. Only the height,
        // Y, is kept from the table; the other sizes come from `SYNC_BODY_SIZE`.
        if (Instance.currHudSceneType == HUD_SCENE_TYPE.PVE)
        {
            // The server moves these entities, so they must not push each other here.
            data.bodySize = EntityBase.SYNC_BODY_SIZE with { Y = data.bodySize.Y };
        }
        return data;
    }

    /// <summary>The record of a fighter; null if the row is missing.</summary>
    public static EntityData? GetSceneEntityConfig(int configId)
    {
        // Without a chapter's table the answer is null and nothing is logged; a row missing from a
        // loaded table is logged below.
        if (_chapterEntityConfDict is null) return null;
        if (Instance.GetConfigCopy(configId) is not { } row)
        {
            GameLogManager.Instance.LogErrorFormat(GameLogDefine.Default, "请检查Copy表配置，主键 '{0}' 不存在", configId);
            return null;
        }
        // The fighter's row only points to its figure through `MonsterID`, so a missing figure
        // also makes the whole record null.
        if (WrapCharToEntityData(row.MonsterID) is not { } data) return null;
        (data.name, data.display, data.charId) = (row.Name, row.Display, row.MonsterID);
        (data.bloodType, data.level, data.camp, data.power) = (row.HP, row.Level, row.Camp, row.Power);
        (data.skinValue, data.unCapture) = (row.SkinValue, row.UnCapture);
        (data.seekRage, data.guardRange, data.combatRange, data.leaveRange) =
            (row.SeekRange, row.GuardRange, row.CombatRange, row.LeaveRange);
        data.aiId = row.AiId;
        // The row's own `AttrID` wins over the first entry of `AttrFollow`. With `AttrID` 0 and
        // `AttrFollow` [7, 50], `attrId` becomes 7 and `masterRate` 50; with `AttrID` 3 it is 3,
        // and the rate is still 50.
        data.attrId = row.AttrID != 0 ? row.AttrID : row.AttrFollow is [var followed, ..] ? followed : 0;
        // Needs at least two entries; with fewer, `masterRate` keeps its default.
        if (row.AttrFollow is [_, var rate, ..]) data.masterRate = rate;
        (data.treasureId, data.lifeTime) = (row.TreasureId, row.LifeTime);
        (data.reviveNum, data.reviveCDs, data.reviveAttrs) = (row.ReviveNum, row.ReviveCD, row.ReviveAttr);
        (data.thing, data.cameraParam, data.talks, data.talksHp) = (row.Thing, row.CameraParam, row.Talks, row.TalksHp);
        (data.sayInBattle, data.bornParam, data.entityStage) = (row.SayInBattle, row.BornParam, row.EntityStage);
        (data.skill, data.initiativeSkill, data.passiveSkill) = row.GetSortedSkills();
        return data;
    }

    /// <summary>
    /// For an unknown group the result is null before anything is drawn.
    /// </summary>
    public static EntityData? WrapGroupToEntityData(int groupId, int roleLevel) =>
        CustomDataMonsterGroup.GetData(Instance.GetConfigMonsterGroup(groupId)) is { } group
            ? WrapGroupToEntityData(group, roleLevel)
            : null;

    /// <summary>The record of a random monster of the group.</summary>
    public static EntityData? WrapGroupToEntityData(CustomDataMonsterGroup monsterGroup, int roleLevel)
    {
        // Three separate draws, so an attribute set or an AI isn't tied to the monster at the same
        // place in its list.
        var configId = monsterGroup.monsterIDData.RandomValue();
        var attrId = monsterGroup.attrIDData.RandomValue();
        var aiId = monsterGroup.aiIDData.RandomValue();
        if (GetSceneEntityConfig(configId) is not { } data) return null;
        data.gid = 0;
        data.configId = configId;
        // A drawn -1 keeps the AI of the fighter's row. `attrId` has no such exception: the drawn
        // value always replaces the one chosen from `AttrID` and `AttrFollow`.
        if (aiId != -1) data.aiId = aiId;
        data.attrId = attrId;
        data.addAttribute = monsterGroup.AddAttribute;
        (data.treasureId, data.dropDisplayId) = (monsterGroup.DropTreasure, monsterGroup.DropDisplayID);
        // Type 0 leaves the `power` of the fighter's row in place.
        if (monsterGroup.Type != 0) data.power = monsterGroup.Type;
        return data;
    }

    /// <summary>
    /// An unknown gid is passed on as null, which the scene's `RemoveEntity` then receives.
    /// </summary>
    public void RemoveEntity(long gid) => RemoveEntity(EntityManager.Instance.GetUpdateEntity(gid));

    public void RemoveEntity(EntityBase? entity)
    {
        // A scene removes the entity itself; without one, the entity is disposed here directly, as
        // no scene is there to do it.
        if (currentScene is { } scene) scene.RemoveEntity(entity);
        else entity?.OnDispose();
    }
}
