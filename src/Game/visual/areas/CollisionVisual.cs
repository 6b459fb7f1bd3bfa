/*
 * Each search method adds one to a counter and then, only while PromptEnable is set, builds a red
 * mesh that disappears shortly afterwards. Prompt maps an AreaShape to the matching method, and
 * all of them place their meshes through Show. The meshes have unit size, so position, direction
 * and scale alone fit them to a search. OnUpdate must run once per frame, because it separates the
 * counts of one frame from those of the next.
 */
namespace MORV.EntityExt;

/// <summary>
/// Shows developers the shapes in which skills search for targets, and counts the searches. In developers' clients the
/// key P shows and hides the shapes.
/// </summary>
public sealed class CollisionVisual
{
    private const float destroyTime = 0.3333f;
    private const float Lift = 0.1f;
    /// <summary>
    /// Gives the sphere equal steps of 15 degrees both ways: 360 / 24 around it, and 180 / 12 from
    /// pole to pole.
    /// </summary>
    private const int Sides = 24;

    private static readonly Color Red = new(1, 0, 0, 0.5f);

    private SceneObject? _Root;

    public static CollisionVisual Instance { get; } = new();

    public bool PromptEnable { get; set; }

    /// <summary>The counts of the present frame.</summary>
    public CallCounter FrontCounter { get; private set; } = new();

    /// <summary>The counts of the previous frame.</summary>
    public CallCounter BackCounter { get; private set; } = new();

    public void OnUpdate()
    {
        if (ConfigManager.IsEditor && Input.WasPressed(Key.P)) PromptEnable = !PromptEnable;
        (FrontCounter, BackCounter) = (BackCounter, FrontCounter);
        FrontCounter.Reset();
    }

    /// <summary>Shows a box in front of a position, from one distance to another.</summary>
    public void PromptCollideBox(
        Vector3 pos, Vector3 forward, float width, float minLength, float maxLength, float minY, float maxY)
    {
        // Counted before the check, so that the numbers stay right while the shapes are hidden.
        FrontCounter.AddBox();
        if (!PromptEnable) return;
        // The unit box starts at its origin and extends along z, so scaling moves only its far
        // end. With lengths 1 and 4 it is placed 1 ahead and scaled by 3, and ends at 4.
        Show("Box", Shape().Box(new Vector3(0, 0.5f, 0.5f), Vector3.One),
            pos + forward * minLength + Vector3.UnitY * minY, forward,
            new Vector3(width, maxY - minY, maxLength - minLength));
    }

    public void PromptCollideSphere(Vector3 pos, float radius)
    {
        FrontCounter.AddSphere();
        if (!PromptEnable) return;
        var rings = new (float Height, float Radius)[Sides / 2 + 1];
        for (var i = 0; i < rings.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.PI * i / (rings.Length - 1));
            // The sine of a rounded pi is not exactly 0, so the last ring is closed by hand.
            rings[i] = (-cos, i == rings.Length - 1 ? 0 : sin);
        }
        Show("Sphere", Shape().Lathe(Vector3.Zero, Sides, rings), pos, Vector3.UnitZ, new Vector3(radius));
    }

    public void PromptCollideCircle(Vector3 pos, float maxRadius, float minY, float maxY)
    {
        FrontCounter.AddCircle();
        if (!PromptEnable) return;
        // The radius of 0.5 makes the unit cylinder 1 wide, hence the doubled scale: for a radius
        // of 3, 0.5 * 6 = 3.
        Show("Circle", Shape().Lathe(Vector3.Zero, Sides, (0, 0.5f), (1, 0.5f)), pos + Vector3.UnitY * minY, Vector3.UnitZ,
            new Vector3(2 * maxRadius, maxY - minY, 2 * maxRadius));
    }

    /// <summary>Shows a flat sector, with straight lines in place of its arcs.</summary>
    public void PromptCollideSector(Vector3 pos, Vector3 forward, float angle, float minRadius, float maxRadius)
    {
        FrontCounter.AddSector();
        // A radius of 0 would also make the division below fail to give a usable ratio.
        if (!PromptEnable || maxRadius <= 0) return;
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(angle / 2));
        var (left, right) = (new Vector3(-sin, 0, cos), new Vector3(sin, 0, cos));
        // The inner edge as a share of the outer one, since the scale applies to both: radii 2 and
        // 8 give 0.25, and 0.25 * 8 = 2.
        var near = minRadius / maxRadius;
        Show("Sector", Shape().Quad(left * near, left, right, right * near), pos, forward, new Vector3(maxRadius));
    }

    internal void Prompt(in AreaShape area, Vector3 pos, Vector3 forward)
    {
        // Other shape types are neither counted nor shown.
        switch (area.aoeType)
        {
            case SKILL_AOE_TYPE.Circle: PromptCollideCircle(pos, area.maxRadius, area.minPhaseY, area.maxPhaseY); break;
            case SKILL_AOE_TYPE.Sphere: PromptCollideSphere(pos, area.maxRadius); break;
            case SKILL_AOE_TYPE.Sector:
                PromptCollideSector(pos + Vector3.UnitY * Lift, forward, area.angle, area.minRadius, area.maxRadius);
                break;
            case SKILL_AOE_TYPE.Rectangle:
                // For a rectangle, the angle field holds the width.
                PromptCollideBox(pos, forward, area.angle, area.minRadius, area.maxRadius, area.minPhaseY, area.maxPhaseY);
                break;
        }
    }

    private static MeshBuilder Shape() => new() { Color = Red };

    private void Show(string name, MeshBuilder shape, Vector3 pos, Vector3 forward, Vector3 scale)
    {
        // Created on first use, and again if the root has been destroyed in the meantime.
        if (!_Root.Exists()) _Root = new SceneObject("_AOE_Prompts");
        var shown = new SceneObject(name, _Root) { Position = pos, Forward = forward, LocalScale = scale };
        var renderer = shown.Add<MeshRenderer>();
        renderer.Mesh = shape.Build();
        renderer.SharedMaterial = new Material(Shader.BuiltIn("Unlit"));
        shown.Destroy(destroyTime);
    }

    /// <summary>The number of searches for each shape.</summary>
    public sealed class CallCounter
    {
        public int box { get; private set; }

        public int sphere { get; private set; }

        public int circle { get; private set; }

        public int sector { get; private set; }

        public void AddBox() => box++;

        public void AddSphere() => sphere++;

        public void AddCircle() => circle++;

        public void AddSector() => sector++;

        public void Reset() => box = sphere = circle = sector = 0;
    }
}
