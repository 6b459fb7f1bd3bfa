namespace MORV.EntityExt;

/// <summary>Shows developers where skills look for those whom they hit. In their clients the key P switches it on and off.</summary>
public sealed class CollisionVisual
{
    private const float destroyTime = 0.3333f;
    private const float Lift = 0.1f;
    private const int Sides = 24;

    private static readonly Color Red = new(1, 0, 0, 0.5f);

    private SceneObject? _Root;

    public static CollisionVisual Instance { get; } = new();

    public bool PromptEnable { get; set; }

    public void OnUpdate()
    {
        if (ConfigManager.IsEditor && Input.WasPressed(Key.P)) PromptEnable = !PromptEnable;
    }

    internal void Prompt(in AreaShape shape, Vector3 pos, Vector3 forward)
    {
        if (!PromptEnable) return;
        if (!_Root.Exists()) _Root = new SceneObject("_AOE_Prompts");
        var shown = new SceneObject(shape.aoeType.ToString(), _Root) { Position = pos + new Vector3(0, Lift, 0), Forward = forward };
        var renderer = shown.Add<MeshRenderer>();
        renderer.Mesh = MeshOf(shape);
        renderer.SharedMaterial = new Material(Shader.BuiltIn("Unlit"));
        shown.Destroy(destroyTime);
    }

    private static Mesh MeshOf(in AreaShape shape)
    {
        var builder = new MeshBuilder { Color = Red };
        var (near, far) = (shape.minRadius, shape.maxRadius);
        if (shape.aoeType == SKILL_AOE_TYPE.Rectangle)
        {
            var half = shape.angle / 2;
            builder.Quad(new(-half, 0, near), new(-half, 0, far), new(half, 0, far), new(half, 0, near));
            return builder.Build();
        }
        var opening = shape.aoeType == SKILL_AOE_TYPE.Sector ? shape.angle : 360;
        for (var i = 0; i < Sides; i++)
        {
            var (from, to) = (At(i), At(i + 1));
            builder.Quad(from * near, from * far, to * far, to * near);
        }
        return builder.Build();

        Vector3 At(int side)
        {
            var (x, z) = MathF.SinCos(float.DegreesToRadians(opening * ((float)side / Sides - 0.5f)));
            return new Vector3(x, 0, z);
        }
    }
}
