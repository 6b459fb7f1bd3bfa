namespace MORV.EntityExt;

/// <summary>A zone in which a hit will follow soon. It is where its effect is.</summary>
public readonly struct Warning
{
    private readonly WarningData data;
    private readonly long effectGid;
    private readonly float end;

    internal Warning(int gid, in WarningData data, Effect effect)
    {
        (GId, this.data, effectGid) = (gid, data, effect.gid);
        end = CTimerManager.Instance.time + data.EventData.duration;
    }

    public int GId { get; }

    /// <summary>Whether the warning's time isn't over yet.</summary>
    public bool IsValid => CTimerManager.Instance.time < end;

    /// <summary>
    /// Whether the zone touches a circle, or a sphere if the zone is one. False until the effect's picture has loaded.
    /// </summary>
    public bool InArea(Vector3 point, float radius)
    {
        if (EffectManager.Instance.GetUpdateEffect(effectGid) is not { Loaded: true } effect) return false;
        var area = data.EventData;
        Shape? shape = area.aoeType switch
        {
            SKILL_AOE_TYPE.Circle => Shape.Ring(effect.Position, 0, area.aoeRadius),
            SKILL_AOE_TYPE.Sector => Shape.Sector(effect.Position, effect.Forward, area.aoeAngle, 0, area.aoeRadius),
            SKILL_AOE_TYPE.Rectangle => Shape.Rectangle(effect.Position, effect.Forward, area.aoeWidth, 0, area.aoeLength),
            SKILL_AOE_TYPE.Sphere => Shape.Sphere(effect.Position, area.aoeRadius),
            _ => null,
        };
        return shape is { } zone && zone.Holds(point, radius, out _);
    }

    internal bool IsOf(long caster, int skillId) => data.CasterGId == caster && (skillId == 0 || data.SkillId == skillId);

    internal void Dispose() => EffectManager.Instance.GetUpdateEffect(effectGid)?.OnDispose();
}

public readonly record struct WarningData(
    long CasterGId, long TargetGId, int SkillId, int ComboIndex, SkillEventWarning EventData);

/// <summary>All warning zones; the AI avoids them.</summary>
public sealed class WarningManager : Singleton<WarningManager>, ITimer
{
    private readonly List<Warning> warnings = [];
    private int lastGid;

    public WarningManager() => CTimerManager.GetInstance()?.AddUpdateAction(this, Update);

    /// <summary>The warning ends with its time, or when its skill ends.</summary>
    public static Warning Create(in WarningData data, Effect effect)
    {
        var manager = Instance;
        var warning = new Warning(++manager.lastGid, data, effect);
        manager.warnings.Add(warning);
        var (scene, guided) = (ScenesManager.Instance.currentScene?.sceneId ?? 0, GuideManager.Instance.RockBossTrg);
        GameLogManager.Instance.Log(GameLogDefine.Default, $"{scene} == {guided}");
        if (scene == guided)
        {
            const string news = CoreEvent.C2L_GUIDE_START_ROCK_BOSS_USE_SKILL;
            CoreDispatcher.DispatchToLua(news, $"{news},{scene}");
        }
        return warning;
    }

    /// <summary>Removes a warning; its time may already be over.</summary>
    public static void Destroy(in Warning warning)
    {
        var warnings = Instance.warnings;
        for (var i = 0; i < warnings.Count; i++)
        {
            if (warnings[i].GId != warning.GId) continue;
            warnings.RemoveAt(i);
            warning.Dispose();
            return;
        }
    }

    /// <summary>Finds a zone that touches the circle; 0 for none.</summary>
    public static int IsWarning(Vector3 pos, float radius)
    {
        foreach (var warning in Instance.warnings)
            if (warning.IsValid && warning.InArea(pos, radius)) return warning.GId;
        return 0;
    }

    /// <summary>Finds all zones of a caster, or of one of the caster's skills.</summary>
    public static bool Find(out List<Warning> warningList, long atkGId, int skillId = 0)
    {
        warningList = Instance.warnings.FindAll(warning => warning.IsOf(atkGId, skillId));
        return warningList.Count > 0;
    }

    private void Update()
    {
        for (var i = warnings.Count - 1; i >= 0; i--)
        {
            var warning = warnings[i];
            if (!warning.IsValid) Destroy(warning);
        }
    }
}
