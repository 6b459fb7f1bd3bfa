/*
 * Measures the update of a crowded town and circle searches in it, in time and garbage.
 * StageBench.InTown supplies the running scene; MeasureAll then adds the people, steps the world
 * until their models are shown, and only then measures. Both measurements use the same people.
 */
using System.Numerics;
using Engine;
using MORV.EntityExt;
using MORV.SceneExt;

namespace Bench;

/// <summary>A full town: players and townspeople stand around with their models, and searches find those nearby.</summary>
internal static class EntityBench
{
    private const int People = 200, Searches = 100, Row = 20;

    /// <summary>Idle actions begin after seven seconds, so the run is shorter.</summary>
    private const int Frames = 400;
    private const float Frame = 1 / 60f;

    public static void Run(Figures figures) => StageBench.InTown(() => MeasureAll(figures));

    private static void MeasureAll(Figures figures)
    {
        // Must allow for everyone, since IsLoaded also asks for a visible model and the wait below
        // would otherwise fail.
        GameQualityManager.Instance.EntityVisibleLimit = People;
        var people = Enumerable.Range(0, People).Select(Add).ToArray();
        ScenesManager.Instance.currentScene!.UpdateEntityVisibleInfo();
        for (var i = 0; i < 5000 && !Array.TrueForAll(people, IsLoaded); i++) World.StepUnseen(Frame);
        // Counted again, because the loop ends either when all are loaded or when its steps run
        // out. A half-empty town would give figures that are too good.
        var missing = people.Count(static person => !IsLoaded(person));
        if (missing > 0) throw new InvalidOperationException($"{missing} people were not loaded in 5000 frames.");
        // Loading takes a varying number of steps, so the idle control is set up afresh
        // afterwards.
        foreach (var person in people)
            person.LeisureCtrl?.InitLeisureCtrl(LeisureCtrl.DEFAULT_ONLY_SAFE, LeisureCtrl.DEFAULT_ACTION_INTERVAL);
        Measure(figures, $"{People} people standing in a town, a frame", EntityManager.Instance.OnUpdate);
        // Has room for everybody and is reused, so that a growing list doesn't count as garbage of
        // the search.
        var found = new List<EntityTargetData>(People);
        Measure(figures, $"{Searches} searches in a circle among them", () =>
        {
            foreach (var person in people.AsSpan(0, Searches))
            {
                found.Clear();
                EntityManager.Instance.GetEntityListInCircle(
                    found, person.gid, person.camp, person.position, 0, 3, -1, 1, EntityCampMask.All, -1);
            }
        });
    }

    /// <summary>
    /// A missing person or AvatarCtrl gives false, not an exception.
    /// </summary>
    private static bool IsLoaded(EntityBase person) =>
        person is { isBorn: true, IsAnimatorInitialized: true, AvatarCtrl.IsModelShow: true };

    private static void Measure(Figures figures, string what, Action action)
    {
        // The first call stays outside the count, since it may allocate what later calls reuse.
        action();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 1; i < Frames; i++) action();
        var garbage = GC.GetAllocatedBytesForCurrentThread() - before;
        figures.Add(what, Figures.Compare(Frames, action)[0], "ms", 0.3);
        figures.Add("  garbage", (double)garbage / Frames, "bytes", 0);
    }

    /// <summary>Every second person is a player, the others are townspeople.</summary>
    private static EntityBase Add(int number)
    {
        var data = ScenesManager.WrapCharToEntityData(10001)!;
        data.entityType = number % 2 == 0 ? EntityType.Player : EntityType.CityNpc;
        (data.modelId, data.bodySkinId, data.bodyMatId, data.weaponSkinId, data.weaponMatId) = (1001, 1001, 1001, 1101, 1001);
        (data.gid, data.charId, data.attrId, data.bornConfId) = (number + 1, 10001, 10001, 0);
        // Rows of 20, 1.5 apart: number 45 stands at x = 5 * 1.5 = 7.5 and z = 2 * 1.5 = 3.
        data.bornPos = new Vector3(number % Row * 1.5f, 0, number / Row * 1.5f);
        return ScenesManager.Instance.currentScene!.AddEntity(data)!;
    }
}
