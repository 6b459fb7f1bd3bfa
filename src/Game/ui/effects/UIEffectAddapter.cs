namespace com.game.uiBase;

/// <summary>
/// Clips particles and meshes to the nearest mask above them, as the interface itself is clipped. The effects' shaders do the
/// clipping.
/// </summary>
public sealed class UIEffectAddapter : Component
{
    private static readonly Vector4 Everywhere = new(-99999, -99999, 99999, 99999);
    private static readonly ShaderName MinX = "_MinX", MinY = "_MinY", MaxX = "_MaxX", MaxY = "_MaxY";

    private readonly List<SceneRenderer> comList = [];

    protected override void OnStart()
    {
        comList.AddRange(Object.GetAllBelow<ParticleEmitter>(hiddenToo: true));
        comList.AddRange(Object.GetAllBelow<MeshRenderer>(hiddenToo: true));
    }

    /// <summary>Sets the area every time, since a renderer may have got another material.</summary>
    protected override void OnLateStep()
    {
        var area = MaskAbove() is { } mask ? AreaOf(mask) : Everywhere;
        foreach (var renderer in comList)
        {
            if (!renderer.Exists() || renderer.Material is not { } material) continue;
            material.Set(MinX, area.X);
            material.Set(MinY, area.Y);
            material.Set(MaxX, area.Z);
            material.Set(MaxY, area.W);
        }
    }

    /// <summary>Searched again each time, since effects move between panels.</summary>
    private UiRect? MaskAbove()
    {
        for (var at = Object.Parent; at is not null; at = at.Parent)
            if (at.Get<UiRectMask>() is not null || at.Get<UiMask>() is not null) return at.Rect;
        return null;
    }

    private static Vector4 AreaOf(UiRect mask)
    {
        var (min, max) = (mask.Object.PointToWorld(new Vector3(mask.Min, 0)), mask.Object.PointToWorld(new Vector3(mask.Max, 0)));
        return new Vector4(min.X, min.Y, max.X, max.Y);
    }
}
