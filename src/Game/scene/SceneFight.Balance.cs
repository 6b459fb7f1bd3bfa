namespace MORV.SceneExt;

/// <summary>Balance of fights: stronger enemies for weak players, and more damage as time passes.</summary>
public partial class SceneFight
{
    /// <summary>How the power of a side is computed: the strongest player's, the weakest one's, or a part of it.</summary>
    public const int TEAM_POWER_BEST = 1;
    public const int TEAM_POWER_LOWEST = 2;
    public const int TEAM_POWER_MODE1 = 3;
    public const float TEAM_POWER_MODE1_RATIO = 0.8f;

    private const float ADJUST_ATTR_RATIO = 1.5f;

    private static readonly FightAttrId[] AdjustAttrIds =
    [
        FightAttrId.PhyAtk, FightAttrId.MagAtk, FightAttrId.PhyDef, FightAttrId.MagDef, FightAttrId.HP, FightAttrId.Unhit,
        FightAttrId.Hit, FightAttrId.Crit, FightAttrId.UnCrit,
    ];

    /// <summary>
    /// Records of the pets and companions in a fight against a world boss, from which `ClientRelive` adds them again.
    /// </summary>
    private readonly List<EntityData> _relivePetList = [];
    private bool _isRelive;
    private float _PVPBalanceTick;

    private IEnumerable<int> TeamPowers =>
        Players.Where(player => player?.camp == RoleCamp).Select(static player => player!.fight_power);

    /// <summary>Always 0: power plays no part in a race.</summary>
    public int GetPower_RACE_MAP(long roleId) => 0;

    /// <summary>The player's own power; the next three compare the players of the own side.</summary>
    public int GetTeamPower() => Global.Instance.fp;

    public int GetTeamBestPower() => TeamPowers.DefaultIfEmpty().Max();

    public int GetTeamLowestPower() => TeamPowers.DefaultIfEmpty(int.MaxValue).Min();

    public int GetTeamAveragePower() => (int)Math.Ceiling(TeamPowers.DefaultIfEmpty().Average());

    /// <summary>Revives the player with pets and companions, at full HP.</summary>
    public void ClientRelive()
    {
        if (GetEntityRole() is { } role) Revive(role);
        _isRelive = true;
        foreach (var data in _relivePetList)
        {
            if (EntityManager.Instance.GetUpdateEntity(data.gid) is { } entity)
            {
                Revive(entity);
            }
            else if (AddEntity(data) is EntityRobot robot)
            {
                robot.SetAwait(false, false);
                robot.ResetSkillCDTick();
            }
        }
    }

    protected override void OnAddEntity(EntityBase entity) => AdjustDifficulty(entity);

    private static void Revive(EntityBase entity)
    {
        entity.Rebirth(entity.MaxHp);
        entity.SetCurrMpValue(entity.MaxMp);
        entity.RebirthEffect(0);
        entity.SyncBuff(entity.entityData.player?.buffs);
        entity.ResetSkillCDTick();
    }

    private void AdjustDifficulty(EntityBase entity)
    {
        if (NeedSyncServer || entity.camp != EntityCampMask.Enemy || !FightHelper.CheckFightAttrEntity(entity)) return;
        if (GetFightmakePower(entity) is { } power && Global.Instance.fp < power)
            AdjustAttr(entity, AdjustAttrIds, ADJUST_ATTR_RATIO);
    }

    /// <summary>The power that the fight expects of the player; null for entities that aren't balanced.</summary>
    private int? GetFightmakePower(EntityBase entity)
    {
        if (FightType == FightType.RACE_MAP)
            return Array.Find(Players, player => FightHelper.IsPlayerOrRole(player) && player.camp != RoleCamp)?.fight_power ?? 0;
        if (ScenesManager.Instance.fightMake is not { } fightMake)
            throw new InvalidOperationException("ScenesManager.Instance.fightMake is null!");
        return entity is EntityMonster && fightMake.RecomFighting is [_, > 0 and var power, ..] ? power : null;
    }

    private static void AdjustAttr(EntityBase entity, FightAttrId[] attrIds, float ratio)
    {
        if (entity.Charactor.mData is not { } fight) return;
        foreach (var id in attrIds)
        {
            fight.BaseAttr.SetSimple(id, Raised(fight.BaseAttr.GetSimple(id)));
            fight.Attr.SetSimple(id, Raised(fight.Attr.GetSimple(id)));
            switch (id)
            {
                case FightAttrId.HP: fight.CurHp = Raised(fight.CurHp); break;
                case FightAttrId.Magic: fight.CurMp = Raised(fight.CurMp); break;
                case FightAttrId.Unhit: fight.CurArmor = Raised(fight.CurArmor); break;
            }
        }

        int Raised(int value) => (int)Math.Ceiling((double)value * ratio);
    }

    private void UpdateBalance(float deltaTime)
    {
        if (FightType != FightType.RACE_MAP || (_PVPBalanceTick -= deltaTime) > 0) return;
        _PVPBalanceTick = ComputeConfigs.PVPBalance_Interval / Constants.UnitOfTime;
        ComputeConfigs.PVPBalance_I_GlobalEffectRatio += ComputeConfigs.PVPBalance_GlobalEffectRatio;
    }
}
