/*
 * Measures what the labels cost by comparing frames with them to frames without, inside a fight
 * that StageBench sets up. Each round adds all plates, checks that they really are shown as meant,
 * times a run of frames, removes the plates and times the same number of frames again. The figure
 * is the difference of the two medians, so the cost of the fight itself drops out. Garbage is
 * noted just for frames in which a damage number appears.
 */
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
    /// <summary>
    /// Round 0 comes on top of these four, so each median rests on 4 * 600 = 2400 frames.
    /// </summary>
    private const int Frames = 600, Rounds = 4;
    private const float Frame = 1 / 60f;

    public static void Run(Figures figures) => StageBench.InFight(() => Measure(figures));

    private static void Measure(Figures figures)
    {
        ScenesManager.Instance.currentScene!.AddEntity(
            new EntityData { gid = 1, entityType = EntityType.Role, camp = EntityCampMask.Self });
        // The places of the plates are chosen for the fixed camera set below, so nothing else may
        // move it.
        CameraSmoothManager.Instance.Enabled = false;
        var camera = Camera.Main!.Object;
        (camera.Position, camera.Angles) = (new Vector3(0, 8, -10), new Vector3(40, 0, 0));
        List<BuffDataForLua> buffs = [new() { icon = "icon_ling", num = 1 }, new() { icon = "icon_ling", num = 3 }];
        var row = FightHud.GetConfSerHud(FIGHT_HUD_TYPE.NORMAL, PLAYER_TYPE.OTHER)!;
        var (with, without, garbage) = (new List<double>(), new List<double>(), new List<double>());
        // Frames with and without plates take turns, since the scene itself costs less and less. The first round only warms up.
        for (var round = 0; round <= Rounds; round++)
        {
            var plates = AddPlates(buffs);
            // Lets the new plates go through one frame before they are checked, and keeps that
            // frame out of the times.
            World.StepUnseen(Frame);
            CheckPlates(plates);
            // Fresh lists drop what round 0 noted. This has to happen before the first Step of
            // round 1.
            if (round == 1) (with, without, garbage) = ([], [], []);
            Step(plates[..Moving], row, with, garbage);
            foreach (var anchor in plates)
            {
                UIHudManager.Instance.RemoveHud(anchor);
                anchor.Destroy();
            }
            World.StepUnseen(Frame);
            // Without plates there must be no row either, since a number needs a plate to hang on;
            // the empty list for garbage stays empty.
            Step([], null, without, []);
        }
        figures.Add($"{Moving} moving plates, {Parked} parked, {NumbersASecond} numbers a second, a frame",
            Figures.Median(with) - Figures.Median(without), "ms", 0.5);
        // A number may leave only its text of four digits. The median leaves out what the scene itself does now and then.
        figures.Add("  garbage a number", Figures.Median(garbage), "bytes", 32);
    }

    private static void CheckPlates(SceneObject[] plates)
    {
        // If moving plates were parked, the bench would time less work than it claims. One plate
        // is enough for the buffs, as all get the same list.
        if (Array.Exists(plates[..Moving], static anchor => Hud.Find(anchor)!.IsParked))
            throw new InvalidOperationException("A moving plate is out of view.");
        if (Hud.Find(plates[0])!.GetHudElement(HUD_UPDATE_ELEMENT.BUFF_ICON_LIST) is null)
            throw new InvalidOperationException("The plates show no buffs.");
    }

    /// <summary>Adds the milliseconds of each frame, and the bytes that each frame with a new number leaves.</summary>
    private static void Step(SceneObject[] moving, ConfigSerDataHud? row, List<double> times, List<double> garbage)
    {
        for (var i = 0; i < Frames; i++)
        {
            for (var plate = 0; plate < moving.Length; plate++) moving[plate].Position = PlaceOf(plate, i * Frame);
            // 60 / 30 = 2, so a number comes in every second frame, 300 in each run of 600.
            // NumbersASecond may not exceed 60, or the quotient would be zero.
            var hasNumber = row is not null && i % (60 / NumbersASecond) == 0;
            // Taken after the plates were moved, so setting their positions is not part of the
            // figures.
            var (before, start) = (GC.GetAllocatedBytesForCurrentThread(), Stopwatch.GetTimestamp());
            if (hasNumber)
                UIHudManager.Instance.AddHurtHud(moving[i % Moving], 1234, 1.8f, row!, null, HUD_UPDATE_CONFIG_CONTENT.NONE);
            World.StepUnseen(Frame);
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            // The bytes include the growth of the list of times, which happens in few frames and
            // so doesn't reach the median.
            if (hasNumber) garbage.Add(GC.GetAllocatedBytesForCurrentThread() - before);
        }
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

    /// <summary>
    /// Ten plates in a row, each circling its place with a radius of 0.5. Number 23 circles x = 3 -
    /// 4.5 = -1.5 and z = 2 - 2.5 = -0.5. The number also shifts the phase, so neighbours don't
    /// move in step.
    /// </summary>
    private static Vector3 PlaceOf(int number, float time) =>
        new(number % 10 - 4.5f + 0.5f * MathF.Sin(time + number), 0, number / 10 - 2.5f + 0.5f * MathF.Cos(time + number));
}
