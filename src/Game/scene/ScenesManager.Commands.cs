/*
 * Finds an entity by its gid, by its "SceneEntity" row or by module and sequence number, and
 * passes one command on to it or to its HUD. A gid is looked up in `EntityManager`, but a row id
 * goes through `currentScene`, so commands by row find nothing while there is no scene. The
 * lookups answer null instead of throwing, and the commands carry that null along with `?.` or a
 * pattern. `Pause`, `Continue` and `IsStandingStill` work together on the time scale of
 * `CTimerManager`.
 */
using System.Globalization;
using MORV.InputExt;

namespace MORV.SceneExt;

/// <summary>
/// Commands of the scripts to entities, which they name by the gid as a text. For an unknown entity nothing happens, and the
/// result is null, 0 or false.
/// </summary>
public sealed partial class ScenesManager
{
    private const int ShakeSideways = 1;

    /// <summary>The slowest time scale, and its duration: until `Continue`.</summary>
    private const float StandStill = 0.001f;
    private const float WithoutEnd = int.MaxValue;

    /// <summary>
    /// Null without a scene, and also in a scene that has no hero.
    /// </summary>
    public EntityRole? entityRole => currentScene?.GetEntityRole();

    /// <summary>
    /// Accepts digits with an optional leading sign; null, blanks, decimals and group separators
    /// give null. The invariant culture keeps the result the same whatever the language of the
    /// device.
    /// </summary>
    public EntityBase? GetEntityWithLua(string? lua_gid) =>
        long.TryParse(lua_gid, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var gid)
            ? EntityManager.Instance.GetUpdateEntity(gid) : null;

    public void EntitySay(string lua_gid, string? content) => GetEntityWithLua(lua_gid)?.Say(content);

    public void SetEntityDie(string lua_gid) => GetEntityWithLua(lua_gid)?.Kill();

    public void SetEntityReborn(string lua_gid) => GetEntityWithLua(lua_gid)?.Rebirth(1);

    /// <summary>
    /// A conditional assignment: without an entity nothing is written.
    /// </summary>
    public void SetEntityState(string lua_gid, int state) => GetEntityWithLua(lua_gid)?.state = state;

    /// <summary>
    /// `UIHudManager` is called even if no entity is found, with null as the HUD point, so its
    /// methods must accept null. The same holds for the other HUD commands that pass a looked-up
    /// point straight on.
    /// </summary>
    public void SetBattleStateByGid(string lua_gid, int battleState) =>
        UIHudManager.Instance.SetBattleState(GetEntityHudForLua(lua_gid), battleState);

    public void SetHeroFXByGid(string lua_gid, int i, int fxId) => GetEntityWithLua(lua_gid)?.SetModeEffect(i, fxId, false);

    public void ShowHp(string gid, float value) => UIHudManager.Instance.ShowHP(GetEntityHudForLua(gid), value);

    public SceneObject? GetEntityHudForLua(string gid) => GetEntityWithLua(gid)?.hudPoint;

    public void SetCountTimeByGid(string gid, int timeCount, string strFormat) =>
        UIHudManager.Instance.SetCountTime(GetEntityHudForLua(gid), timeCount, strFormat);

    /// <summary>
    /// Needs the entity itself for its guild name, so for an unknown gid the HUD isn't called at
    /// all.
    /// </summary>
    public void SetGangNameColor(string u_gid, Color color)
    {
        if (GetEntityWithLua(u_gid) is { } entity) UIHudManager.Instance.SetGangName(entity.hudPoint, entity.gangName, color);
    }

    public string? GetGangIdByGid(string lua_gid) => GetEntityWithLua(lua_gid)?.gangId.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// A result of 0 can mean an unknown entity as well as a stored 0; the two getters below work
    /// alike.
    /// </summary>
    public int GetTeamJobByGid(string lua_gid) => GetEntityWithLua(lua_gid)?.team_job ?? 0;

    public int GetTeamIdByGid(string lua_gid) => GetEntityWithLua(lua_gid)?.team_id ?? 0;

    public int GetTeamStateByGid(string lua_gid) => GetEntityWithLua(lua_gid)?.team_state ?? 0;

    /// <summary>
    /// `roleId` is read as a gid, like the other text ids here.
    /// </summary>
    public void SetRoleSkillCDTick(string roleId, int skilId, float tick) =>
        GetEntityWithLua(roleId)?.SetSkillCDTick(skilId, tick);

    /// <summary>The entity of a row of "SceneEntity".</summary>
    public EntityBase? GetNpcEntityByConfigId(int configId) => currentScene?.GetLocalEntityByConfigId(configId);

    public SceneObject? GetNpcGoByConfigId(int configId) => GetNpcEntityByConfigId(configId)?.sceneObject;

    public void SetNpcBattleStateByConfigId(int configId, int battleState) =>
        UIHudManager.Instance.SetBattleState(GetNpcEntityByConfigId(configId)?.hudPoint, battleState);

    public void SetNPCFX(int configId, int i, int fxId) => GetNpcEntityByConfigId(configId)?.SetModeEffect(i, fxId, false);

    public void ShowHpByNpcId(int configid, float value) =>
        UIHudManager.Instance.ShowHP(GetNpcEntityByConfigId(configid)?.hudPoint, value);

    /// <summary>
    /// Runs through the entity, which `StopCountTime` also addresses, whereas `SetCountTimeByGid`
    /// goes straight to the HUD.
    /// </summary>
    public void SetCountTime(int configId, int timeCount, string strFormat) =>
        GetNpcEntityByConfigId(configId)?.SetCountTime(timeCount, strFormat);

    public void StopCountTime(int configId) => GetNpcEntityByConfigId(configId)?.StopCountTime();

    public void ShowSlider(int configId, float value, string text) =>
        GetNpcEntityByConfigId(configId)?.ShowSlider(value, text, "");

    public void HideSlider(int configId) => GetNpcEntityByConfigId(configId)?.HideSlider();

    public void ResetLocalEntityRotate(int configId)
    {
        // Only a city has this command; in other scenes the call does nothing.
        if (currentScene is SceneCity city) city.ResetLocalEntityRotate(configId);
    }

    public void SetDynamicEntityBattleState(int moduleId, int seqId, int battleState) =>
        SceneDynamicEntityManager.Instance.GetEntityBase(moduleId, seqId)?.state = battleState;

    /// <summary>Called by a press on one of the hero's skill buttons.</summary>
    public bool RoleUseSkill(int skillId, int skillLv, int skillPos) =>
        entityRole is { } role && !CTimerManager.Instance.isPause && role.RoleUseSkill(skillId, skillLv, skillPos);

    /// <summary>
    /// The scene decides: a `SceneFight` answers false for `PVP` and `PVP3v3` and true for its
    /// other types. Without a scene the answer is false.
    /// </summary>
    public bool RoleSkillLockTarget() => currentScene?.RoleSkillLockTarget() ?? false;

    /// <summary>
    /// Without a hero only the level and the effect on the figure are left out; the panel and the
    /// listeners still get the new level.
    /// </summary>
    public void ShowRoleLvUpEffect(int level)
    {
        if (entityRole is { } role)
        {
            role.level = level;
            role.ShowRoleLvUpEffect();
        }
        FightMainUI.Instance.SetNewLevel(level);
        CoreDispatcher.Dispatch(CoreEvent.FIGHT_LEVEL_UP, level);
    }

    public void SetHeroFX(int i, int fxId, bool replay) => EntityManager.Instance.EntityRole?.SetModeEffect(i, fxId, replay);

    public List<BuffDataForLua>? GetRoleBuffListForLua() => entityRole?.GetBuffIconList();

    /// <summary>
    /// The index counts from 0. As uint, -1 becomes a huge number, so one comparison rejects both a
    /// negative index and one past the end.
    /// </summary>
    public BuffDataForLua? GetRoleBuffForLua(List<BuffDataForLua>? list, int index) =>
        list is not null && (uint)index < (uint)list.Count ? list[index] : null;

    public bool IsHeroHasPath() => MoveManager.IsHeroHasPath();

    public void DoShake(int type, float power, float time, float shakeFreq)
    {
        // Type 1 takes `ShakeH`, every other value `ShakeV`; `power` scales the chosen direction.
        var direction = type == ShakeSideways ? CommonConfigs.ShakeH : CommonConfigs.ShakeV;
        CameraSmoothManager.GetInstance()?.SetCameraShake(direction * power, time, shakeFreq);
    }

    public void SetJoysticPause(bool pause) => JoystickManager.GetInstance()?.Pause = pause;

    /// <summary>Stops the game's time, whatever else slows it.</summary>
    public void Pause() => CTimerManager.Instance.SetTimeScale(StandStill, WithoutEnd, false, true);

    /// <summary>Whether the fight stands still, by `Pause` or by a pause with another reason, such as a showcase.</summary>
    internal static bool IsStandingStill => CTimerManager.Instance.OwnTimeScale <= StandStill || CTimerManager.Instance.isPause;

    /// <summary>Ends `Pause`. A pause with another reason, such as a showcase, lasts until that is over.</summary>
    public void Continue()
    {
        var timers = CTimerManager.Instance;
        // If another reason holds a pause, only the scale that `Pause` set goes back to 1, and
        // `isPause` isn't touched here. Otherwise the time scale is reset altogether. The last two
        // arguments match those in `Pause`, so that this call addresses the same scale.
        if (timers.isPause) timers.SetTimeScale(1, WithoutEnd, false, true);
        else timers.ResetTimeScale();
    }

    public void OnEntityDie(EntityData data) => currentScene?.OnEntityDie(data);

    public bool IsEntityVisible(long gid, EntityType type) => currentScene?.IsEntityVisible(gid, type) ?? false;

    public void UpdateEntityVisibleInfo() => currentScene?.UpdateEntityVisibleInfo();
}
