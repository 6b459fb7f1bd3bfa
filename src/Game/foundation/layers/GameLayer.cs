namespace GameCore.LayerExt;

/// <summary>The layers' names. Code always asks for their numbers by name, so that these can change.</summary>
public static partial class GameLayer
{
    public const string Default = "Default";
    public const string TransparentFX = "TransparentFX";
    public const string IgnoreRaycast = "IgnoreRaycast";
    public const string Water = "Water";
    public const string UI = "UI";
    public const string Scene = "_Scene";
    public const string Wall = "_Wall";
    public const string AirWall = "_AirWall";
    public const string Ground = "_Ground";
    public const string IgnoreAirWall = "_IgnoreAirWall";
    public const string IgnoreWall = "_IgnoreWall";
    public const string IgnoreNPC = "_IgnoreNPC";
    public const string TriggerForNPC = "_TriggerForNPC";
    public const string TriggerForRole = "_TriggerForRole";
    public const string NPC = "_NPC";
    public const string Player = "_Player";
    public const string Role = "_Role";
    public const string Bullet = "_Bullet";
    public const string Effect = "_Effect";
    public const string UIModel = "UIModel";
    public const string Hud = "Hud";
    public const string Recycle = "Recycle";

    /// <summary>The sum of the layers' bits, so no name may be repeated. An unknown name counts as the last layer.</summary>
    public static int GetLayerMask(params ReadOnlySpan<string> names)
    {
        var mask = 0;
        foreach (var name in names) mask += 1 << GetLayer(name);
        return mask;
    }

    /// <summary>The layer's number; -1 for an unknown name.</summary>
    public static int GetLayer(string name) => Layers.Find(name);

    /// <summary>The layer's name; empty if it has none.</summary>
    public static string GetLayerName(int index) => Layers.NameOf(index);

    public static void SetLayer(SceneObject sceneObject, string layer, bool recursive = false) =>
        SetLayer(sceneObject, GetLayer(layer), recursive);

    public static void SetLayer(SceneObject sceneObject, int layer, bool recursive = false)
    {
        sceneObject.Layer = layer;
        if (!recursive) return;
        foreach (var child in sceneObject.Children) SetLayer(child, layer, recursive: true);
    }

    public static bool CompareLayer(SceneObject sceneObject, string layer) => CompareLayer(sceneObject, GetLayer(layer));

    public static bool CompareLayer(SceneObject sceneObject, int layer) => sceneObject.Layer == layer;
}
