namespace com.game.uiBase;

/// <summary>Shows six values as a hexagon, the first one at the top and the others clockwise.</summary>
[ForScripts]
public sealed class UIHexagramWidget : UiRawImage
{
    private const float ANIMATION_TIME = 0.8f;
    private const int MAX_PROP_COUNT = 6;
    private const float Slope = 0.8660254f;

    private static readonly Vector2[] _maxPropVector =
        [new(0, 1), new(Slope, 0.5f), new(Slope, -0.5f), new(0, -1), new(-Slope, -0.5f), new(-Slope, 0.5f)];
    private static readonly Vector2[] CornerUv = [new(0, 0), new(1, 0), new(1, 1), new(0, 1), new(0, 0), new(1, 0)];

    /// <summary>The corners, as fractions of half the element's size.</summary>
    private readonly Vector2[] _propList = new Vector2[MAX_PROP_COUNT];

    /// <summary>The part of the values that the animation shows at present, 0 to 1.</summary>
    private float grown = 1;
    private double _startTime;

    /// <param name="values">Fractions of the full radius.</param>
    /// <param name="withAnimation">Whether the shape grows from its centre.</param>
    public void SetPropList(float[] values, bool withAnimation)
    {
        if (values.Length < MAX_PROP_COUNT)
        {
            EngineLog.Error("必須提供6個屬性");
            return;
        }
        for (var i = 0; i < MAX_PROP_COUNT; i++) _propList[i] = _maxPropVector[i] * values[i];
        if (withAnimation) PlayAnimation();
        else ShowGrown(1);
    }

    public void PlayAnimation()
    {
        _startTime = Clock.ScaledTime;
        ShowGrown(0);
    }

    protected override void OnStep()
    {
        if (grown < 1) ShowGrown(Math.Min((float)(Clock.ScaledTime - _startTime) / ANIMATION_TIME, 1));
    }

    protected override void FillMesh(UiMesh mesh)
    {
        mesh.AddCorner(Vector2.Zero, new Vector2(0.5f), Color);
        for (var i = 0; i < MAX_PROP_COUNT; i++) mesh.AddCorner(Rect.Size / 2 * _propList[i] * grown, CornerUv[i], Color);
        for (var i = 0; i < MAX_PROP_COUNT; i++) mesh.AddTriangle(0, i + 1, (i + 1) % MAX_PROP_COUNT + 1);
    }

    private void ShowGrown(float share)
    {
        grown = share;
        Redraw();
    }
}
