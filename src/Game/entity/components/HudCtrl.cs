namespace MORV.EntityExt;

/// <summary>Updates the name plate of an entity: name, colour, bars and everything else on it.</summary>
public sealed partial class HudCtrl : EntityCtrlBase
{
    private const int PlatePoint = 99;

    private static readonly Vector3 UsualOffset = new(0, 1.5f, 0);
    private static readonly Color Red = new(1, 0, 0);
    private static readonly Color Green = new(0, 1, 0);
    private static readonly Color Gray = new(0.5f, 0.5f, 0.5f);
    private static readonly Color Yellow = Color.FromBytes(255, 235, 4);
    private static readonly Color LightBlue = Color.FromBytes(99, 223, 255);
    private static readonly Color LightGreen = Color.FromBytes(202, 255, 101);

    /// <summary>The object to which the plate is attached; null without a plate.</summary>
    private SceneObject? _HudPoint;
    private string? _SummonName;
    private bool _IsShow = true;

    /// <summary>The HP on the plate, as a fraction.</summary>
    internal float ShownHpRate => Hud.Find(_HudPoint)?.HpRate ?? 0;

    private static UIHudManager Display => UIHudManager.Instance;

    private bool IsBoss => Entity.power == EntityPowerMask.Boss;

    public override void OnReset() => (_SummonName, _IsShow) = (null, true);

    public override void OnUpdate(float deltaTime) => OnUpdateSayInfo(deltaTime);

    public override void OnDispose()
    {
        // Also without a plate, since a task mark may wait for one.
        if (Entity.hudPoint.Exists()) Display.RemoveHud(Entity.hudPoint);
        _HudPoint = null;
        ForgetSayInfo();
    }

    /// <summary>Registers the plate. If it was hidden before, it stays hidden.</summary>
    public void InitHudInfo(int[]? display, SceneObject? point, string? name, int lv, float hpRate, float armorRate,
        int vip, int title, int teamJob, int state, string? gangName, long gid)
    {
        var power = ScenesManager.Instance.GetEntityPowerType(Entity);
        // A player may arrive dead, and a death without a row of "EntityDie" removes the entity at once.
        _HudPoint = Entity.IsRegistered ? point.IfExists() : null;
        if (_HudPoint is null) return;
        Display.AddHud(_HudPoint, display, ScenesManager.Instance.GetEntityTeamType(Entity), power,
            GetHudName(name), GetHudGuaPos(), GetCommonNameColor(power),
            hpRate, armorRate, lv, vip, title, teamJob, state, gangName, gid);
        Entity.ShowLine();
        if (!_IsShow) Display.SetHudShow(_HudPoint, false);
    }

    public void SetHudInfo(string? name, int lv, float hpRate, float armorRate, int vip, int title, int teamJob, int state,
        string? gangName, long gid)
    {
        if (!_HudPoint.Exists()) return;
        var colour = GetCommonNameColor(ScenesManager.Instance.GetEntityPowerType(Entity));
        Display.UpdateHudRoleInfo(_HudPoint, colour, hpRate, armorRate, lv, GetHudName(name),
            vip, title, teamJob, state, gangName, gid);
    }

    /// <summary>Has no effect on the plate of a boss.</summary>
    public void Show() => SetShow(true);

    public void Hide() => SetShow(false);

    /// <summary>The offset of the plate from the entity.</summary>
    public Vector3 GetHudGuaPos()
    {
        if (!_HudPoint.Exists()) return Vector3.Zero;
        return Entity.GetEffectPoint(PlatePoint) is { } point && point != _HudPoint
            ? point.Position - _HudPoint.Position
            : UsualOffset;
    }

    public void UpdateHudGuaPos() => Hud.SetHudHeightPos(_HudPoint, GetHudGuaPos());

    /// <summary>The name of a friendly helper includes that of its master.</summary>
    public string? GetHudName(string? name)
    {
        if (!Entity.isSummon || Entity.camp == EntityCampMask.Enemy) return name;
        if (!string.IsNullOrEmpty(_SummonName)) return _SummonName;
        return EntityManager.Instance.GetUpdateEntity(Entity.entityData.masterGId) is { } master
            ? _SummonName = $"{name}({master.name})" : name;
    }

    public Color GetCommonNameColor(HUD_POWER_TYPE powerType)
    {
        var isEnemy = Entity.camp == EntityCampMask.Enemy;
        if (ScenesManager.Instance.IsInCity)
        {
            if (powerType is < HUD_POWER_TYPE.ROLE or > HUD_POWER_TYPE.NPC) return Color.Black;
            if (isEnemy) return Red;
            var hero = EntityManager.Instance.EntityRole;
            if (Entity.team_id != 0 && Entity.team_id == hero?.team_id) return LightBlue;
            if (Entity.gangId != 0 && Entity.gangId == hero?.gangId) return LightGreen;
            return powerType != HUD_POWER_TYPE.NPC
                || SceneLocalEntityManager.Instance.GetNpcFashionStyle(Entity.entityData.configId) is not null ? Green : Yellow;
        }
        if (!ScenesManager.Instance.IsInFight) return Color.White;
        if (powerType is < HUD_POWER_TYPE.ROLE or > HUD_POWER_TYPE.BOSS) return Gray;
        return isEnemy ? Red : LightBlue;
    }

    public void SetBuffIconList(List<BuffDataForLua>? buffs) => Display.SetBuffIconList(_HudPoint, buffs);

    public void ShowExtraHP(float value) => Display.ShowExtraHP(_HudPoint, value);

    public void AddNameStateImage(string state) => Display.AddNameStateImage(_HudPoint, state);

    public void RemoveNameStateImage(string state) => Display.RemoveNameStateImage(_HudPoint, state);

    public void AddTreasureZoneEffect(string effect, int num) => Display.AddTreasureZoneEffect(_HudPoint, effect, num);

    public void RemoveTreasureZoneEffect(string effect, int num) => Display.RemoveTreasureZoneEffect(_HudPoint, effect, num);

    public void OnBeHitAfter() { }

    private void SetShow(bool isShow)
    {
        _IsShow = isShow;
        if (!IsBoss) Display.SetHudShow(_HudPoint, isShow);
    }
}
