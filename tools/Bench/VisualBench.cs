/*
 * Measures a frame with sixty idle fighters, then starts the effects, projectiles and areas and
 * measures again; the difference is their cost. Begin gives all of them a practically endless
 * life, so the same number runs in every measured frame. Before the result is reported, a check
 * makes sure that they are indeed still running, since otherwise the figure would look too good.
 * The world is stepped without a picture throughout.
 */
using System.Numerics;
using Engine;
using MORV.EntityExt;
using MORV.SceneExt;

namespace Bench;

/// <summary>
/// Effects that follow fighters, projectiles that search for them, and areas among them: what they add to the time of a frame,
/// without the drawing and the computation of hits.
/// </summary>
internal static class VisualBench
{
    private const int Fighters = 60, Effects = 200, Bullets = 100, Areas = 50;
    private const int Sprout = 1001;
    private const float Frame = 1 / 60f;

    public static void Run(Figures figures)
    {
        var folder = Directory.CreateTempSubdirectory("visual").FullName;
        try
        {
            StartBench.Pack(folder, 0);
            SampleWorld.Open(folder);
            var fighters = Enumerable.Range(0, Fighters).Select(Add).ToArray();
            for (var i = 0; i < 300; i++) Step();
            // The garbage of the fighters alone is dropped; the reported garbage is that of the
            // whole frame and is not a difference.
            var without = Measure(out _);
            Begin(fighters);
            // These 900 frames, 15 seconds of game time, let everything load and settle before the
            // second measurement.
            for (var i = 0; i < 900; i++) Step();
            var with = Measure(out var garbage);
            // The last number of each kind is looked up. For effects it is 300, as each of the 100
            // projectiles has a running effect besides the 200 started directly.
            if (BulletManager.Instance.GetUpdateEffect(Bullets) is null
                || EffectManager.Instance.GetUpdateEffect(Effects + Bullets) is not { Loaded: true }
                || AOEManager.Instance.GetUpdateAOE(Areas) is null)
                throw new InvalidOperationException("Not all effects, projectiles and areas are running.");
            figures.Add($"{Effects} effects, {Bullets} projectiles, {Areas} areas among {Fighters} fighters, a frame",
                with - without, "ms", 1);
            figures.Add("  garbage a frame while none begins or ends", garbage, "bytes", 0);
        }
        finally
        {
            World.Reset();
            Directory.Delete(folder, recursive: true);
        }
    }

    private static void Step() => World.StepUnseen(Frame);

    private static double Measure(out double garbage)
    {
        // Garbage is counted over 300 frames of its own, apart from the timing, so that nothing
        // the comparison allocates gets into it.
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 300; i++) Step();
        garbage = (GC.GetAllocatedBytesForCurrentThread() - before) / 300d;
        return Bench.Figures.Compare(600, Step)[0];
    }

    private static EntityBase Add(int number)
    {
        var data = ScenesManager.GetSceneEntityConfig(Sprout)!;
        (data.entityType, data.camp) = (EntityType.Monster, EntityCampMask.Enemy);
        (data.aiId, data.bornConfId, data.bornParam) = (0, 0, null);
        (data.gid, data.bornPos) = (-1 - number, new Vector3(number % 8 * 4, 0, number / 8 * 4));
        var entity = EntityManager.Instance.CreateEntity(data.entityType, data.gid)!;
        entity.InitData(data);
        return entity;
    }

    /// <summary>Starts effects, projectiles and areas that never end and do no damage.</summary>
    private static void Begin(EntityBase[] fighters)
    {
        for (var i = 0; i < Effects; i++)
        {
            // The effects go round the fighters, so the first 20 carry four and the others three.
            EffectManager.Instance.CreateEffect().OnStart(new EffectStartData
            {
                effectId = 30004,
                casterGid = fighters[i % Fighters].gid,
                playTime = float.MaxValue,
                effectPoint = 1,
                isFollowEffectPoint = true,
                timeSpace = fighters[i % Fighters].GetTimeSpace(),
            });
        }
        // All projectiles share this one description, so a change to it during the run would reach
        // every one of them.
        var info = new BulletInfo
        {
            lifetime = float.MaxValue,
            effectEventTrajectory = new BulletEventTrajectoryLine { trackTime = 100_000, distance = 100_000 },
            effectEventCollide = new BulletEventCollideAOE
            {
                count = 0,
                interval = 0.1f,
                campType = -1,
                shape = new AreaShape { maxRadius = 1 },
            },
        };
        info.bulletEventEffect.runningEffect.effectId = 30031;
        for (var i = 0; i < Bullets; i++)
        {
            var caster = fighters[i % Fighters];
            BulletManager.Instance.CreateEffect().OnStart(new BulletStartData
            {
                casterGId = caster.gid,
                caster = caster,
                skillId = 1001,
                skillLv = 1,
                info = info,
                initialAngle = i * 36,
                timeSpace = caster.GetTimeSpace(),
            });
        }
        var area = new SkillEventAOE { hitTimes = int.MaxValue, hitInteval = 0.1f, shape = new AreaShape { maxRadius = 2 } };
        // Each area belongs to a different fighter. The index isn't wrapped here, so there must be
        // no more areas than fighters.
        for (var i = 0; i < Areas; i++)
        {
            AOEManager.Instance.CreateAOE().OnStart(new AOEStartData
            {
                skillId = 1001,
                skillLv = 1,
                casterGid = fighters[i].gid,
                skillEventAOE = area,
                timeSpace = fighters[i].GetTimeSpace(),
            });
        }
    }
}
