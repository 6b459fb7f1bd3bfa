namespace GameCore.LayerExt;

/// <summary>What the engine is told of the layers at start.</summary>
public static partial class GameLayer
{
    // Stored scenes and templates hold the numbers: append, never reorder.
    private static readonly string[] Numbered =
    [
        Default, TransparentFX, IgnoreRaycast, Water, UI, Scene, Wall, AirWall, Ground, IgnoreAirWall, IgnoreWall, IgnoreNPC,
        TriggerForNPC, TriggerForRole, NPC, Player, Role, Bullet, Effect, UIModel, Hud, Recycle, "StoryUI",
    ];

    private static readonly string[] Fighters = [NPC, Player, Role, IgnoreNPC, IgnoreWall, IgnoreAirWall];

    /// <summary>
    /// What touches what; all others never notice each other. Players don't stand in each other's way, and who ignores others
    /// for a while (a dash, a knock-back) still sets off triggers and is still hit.
    /// </summary>
    private static readonly (string Layer, string[] Others)[] Touching =
    [
        (Default, [Default, Bullet, .. Fighters]),
        (Scene, [Default, Bullet, .. Fighters]),
        (Ground, [Default, Bullet, .. Fighters]),
        (Wall, [Default, Bullet, NPC, Player, Role, IgnoreNPC, IgnoreAirWall]),
        (AirWall, [Default, Bullet, NPC, Player, Role, IgnoreNPC]),
        (NPC, [NPC, Role]),
        (Bullet, Fighters),
        (TriggerForNPC, Fighters),
        (TriggerForRole, [Player, Role, IgnoreNPC, IgnoreWall, IgnoreAirWall]),
    ];

    /// <summary>Names the engine's layers and says which of them touch. The program calls it before anything else exists.</summary>
    public static void Configure()
    {
        Layers.Reset();
        for (var a = 0; a < Layers.Count; a++)
            for (var b = a; b < Layers.Count; b++) Layers.SetMeeting(a, b, false);
        for (var i = 0; i < Numbered.Length; i++) Layers.SetName(i, Numbered[i]);
        foreach (var (layer, others) in Touching)
            foreach (var other in others) Layers.SetMeeting(GetLayer(layer), GetLayer(other), true);
        // Only walls stop a projectile: it flies through its caster's friends, and its trigger finds the enemy.
        foreach (var fighter in Fighters) Layers.SetPassing(GetLayer(Bullet), GetLayer(fighter), true);
    }
}
