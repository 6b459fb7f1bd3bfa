namespace GameCore.LayerExt;

/// <summary>The engine's settings for the layers.</summary>
public static partial class GameLayer
{
    // Stored scenes and templates hold the numbers, so layers must be added at the end.
    private static readonly string[] Numbered =
    [
        Default, TransparentFX, IgnoreRaycast, Water, UI, Scene, Wall, AirWall, Ground, IgnoreAirWall, IgnoreWall, IgnoreNPC,
        TriggerForNPC, TriggerForRole, NPC, Player, Role, Bullet, Effect, UIModel, Hud, Recycle, "StoryUI",
    ];

    private static readonly string[] Fighters = [NPC, Player, Role, IgnoreNPC, IgnoreWall, IgnoreAirWall];

    /// <summary>
    /// Layers that collide; all others ignore each other. Players don't block each other, and an entity that ignores others for a
    /// while (in a dash, or when knocked back) still activates triggers and can be hit.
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

    /// <summary>Sets the layers' names and collisions. Must be called before anything else is created.</summary>
    public static void Configure()
    {
        Layers.Reset();
        for (var a = 0; a < Layers.Count; a++)
            for (var b = a; b < Layers.Count; b++) Layers.SetMeeting(a, b, false);
        for (var i = 0; i < Numbered.Length; i++) Layers.SetName(i, Numbered[i]);
        foreach (var (layer, others) in Touching)
            foreach (var other in others) Layers.SetMeeting(GetLayer(layer), GetLayer(other), true);
        // Only walls stop a projectile: it passes through its caster's friends, and its trigger detects enemies.
        foreach (var fighter in Fighters) Layers.SetPassing(GetLayer(Bullet), GetLayer(fighter), true);
    }
}
