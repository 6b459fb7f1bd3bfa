using System.Diagnostics;
using System.Numerics;
using Engine;
using GameData;
using MORV.EntityExt;
using MORV.EntityExt.Buffers;
using MORV.SceneExt;
using UIHud;

namespace Bench;

/// <summary>The labels over a crowded fight: plates that move, plates out of view, and damage numbers.</summary>
internal static class HudBench
{
    private const int Moving = 60, Parked = 200, NumbersASecond = 30;
    private const int Frames = 1200;
    private const float Frame = 1 / 60f;

    public static void Run(Figures figures) => StageBench.InFight(() => Measure(figures));

    private static void Measure(Figures figures)
    {
        ScenesManager.Instance.currentScene!.AddEntity(
            new EntityData { gid = 1, entityType = EntityType.Role, camp = EntityCampMask.Self });
        CameraSmoothManager.Instance.Enabled = false;
        var camera = Camera.Main!.Object;
        (camera.Position, camera.Angles) = (new Vector3(0, 8, -10), new Vector3(40, 0, 0));
        List<BuffDataForLua> buffs = [new() { icon = "icon_ling", num = 1 }, new() { icon = "icon_ling", num = 3 }];
        var row = FightHud.GetConfSerHud(FIGHT_HUD_TYPE.NORMAL, PLAYER_TYPE.OTHER)!;
        // The plates are there once before anything is measured, so that the runtime has compiled the same for both measurements.
        var plates = AddPlates(buffs);
        Figures.WarmUp(() => Step(plates[..Moving], row, 60));
        foreach (var anchor in plates) UIHudManager.Instance.RemoveHud(anchor);
        World.StepUnseen(Frame);
        var (without, others) = Step([], null, Frames);

        var moving = AddPlates(buffs)[..Moving];
        World.StepUnseen(Frame);
        if (Array.Exists(moving, static anchor => Hud.Find(anchor)!.IsParked))
            throw new InvalidOperationException("A moving plate is out of view.");
        if (Hud.Find(moving[0])!.GetHudElement(HUD_UPDATE_ELEMENT.BUFF_ICON_LIST) is null)
            throw new InvalidOperationException("The plates show no buffs.");
        var (with, garbage) = Step(moving, row, Frames);
        figures.Add($"{Moving} moving plates, {Parked} parked, {NumbersASecond} numbers a second, a frame",
            with - without, "ms", 0.5);
        // A number may leave only its text of four digits.
        figures.Add("  garbage a number", (garbage - others) / (Frames * Frame * NumbersASecond), "bytes", 32);
    }

    /// <summary>Returns the median time of a frame in milliseconds, and the garbage of all frames in bytes.</summary>
    private static (double Time, double Garbage) Step(SceneObject[] moving, ConfigSerDataHud? row, int frames)
    {
        var (times, garbage) = (new double[frames], 0L);
        for (var i = 0; i < frames; i++)
        {
            for (var plate = 0; plate < moving.Length; plate++) moving[plate].Position = PlaceOf(plate, i * Frame);
            var (before, start) = (GC.GetAllocatedBytesForCurrentThread(), Stopwatch.GetTimestamp());
            if (row is not null && i % (60 / NumbersASecond) == 0)
                UIHudManager.Instance.AddHurtHud(moving[i % Moving], 1234, 1.8f, row, null, HUD_UPDATE_CONFIG_CONTENT.NONE);
            World.StepUnseen(Frame);
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            garbage += GC.GetAllocatedBytesForCurrentThread() - before;
        }
        return (Figures.Median(times), garbage);
    }

    /// <summary>First the moving ones, then those out of view.</summary>
    private static SceneObject[] AddPlates(List<BuffDataForLua> buffs) =>
    [
        .. Enumerable.Range(0, Moving).Select(i => AddPlate(i, PlaceOf(i, 0), buffs)),
        .. Enumerable.Range(0, Parked).Select(i => AddPlate(Moving + i, new Vector3(i % 20, 0, 60 + i / 20), buffs)),
    ];

    private static SceneObject AddPlate(int number, Vector3 place, List<BuffDataForLua> buffs)
    {
        var anchor = new SceneObject($"plate {number}") { Position = place };
        UIHudManager.Instance.AddHud(
            anchor, [1, 1, 1, 1, 1, 1], HUD_TEAM_TYPE.ENEMY_TEAM, HUD_POWER_TYPE.MONSTER, "竹墩", default, Color.White,
            0.5f, 0.5f, 1, 0, 0, 0, 0, null, 0);
        UIHudManager.Instance.SetBuffIconList(anchor, buffs);
        return anchor;
    }

    private static Vector3 PlaceOf(int number, float time) =>
        new(number % 10 - 4.5f + 0.5f * MathF.Sin(time + number), 0, number / 10 - 2.5f + 0.5f * MathF.Cos(time + number));
}
