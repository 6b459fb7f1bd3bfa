using System.Numerics;

namespace Engine;

/// <summary>Stages of a camera's drawing at which extra steps can run.</summary>
public enum DrawStage
{
    /// <summary>After all solid objects, before the first transparent one.</summary>
    BeforeTransparent,
    AfterEverything,
}

/// <summary>Extra drawing for cameras: the same steps in every frame, until they are removed from the camera.</summary>
public sealed class DrawCommands
{
    private readonly List<Step> steps = [];
    private readonly Dictionary<int, RenderTexture> kept = [];

    /// <summary>The only frame in which the steps run; null for all frames.</summary>
    public int? OnlyFrame { get; set; }

    /// <summary>Draws the first part of a mesh with all passes of a material.</summary>
    public void DrawMesh(Mesh mesh, Material material, Matrix4x4 place) =>
        steps.Add(new Step(mesh, material, place, default));

    /// <summary>Copies the camera's picture so far, and gives all shaders access to it under a name.</summary>
    public void KeepPicture(ShaderName name) => steps.Add(new Step(null, null, default, name));

    public void Clear() => steps.Clear();

    /// <summary>Frees the copied pictures; the next drawing creates new ones.</summary>
    public void Release()
    {
        foreach (var picture in kept.Values) picture.Destroy();
        kept.Clear();
    }

    internal void Run(DrawTarget target)
    {
        if (OnlyFrame is { } frame && frame != Clock.FrameCount) return;
        foreach (var step in steps)
        {
            if (step.Mesh is null) KeepPicture(target, step.Name);
            else if (!step.Mesh.IsDestroyed && step.Material is { IsDestroyed: false } material) Draw(in step, material);
        }
    }

    private static void Draw(in Step step, Material material)
    {
        var passes = material.Shader.CurrentPasses;
        for (var i = 0; i < passes.Count; i++)
        {
            var program = passes[i].ProgramFor(material.KeywordBits, material.Shader);
            GlState.Apply(passes[i].State);
            program.Use(material.Values, material.Shader.Defaults);
            program.SetWorld(step.Place);
            GlState.SetMirrored(step.Place.GetDeterminant() < 0);
            GpuMeshes.Draw(step.Mesh!, 0);
        }
    }

    private void KeepPicture(DrawTarget target, ShaderName name)
    {
        // Returned to the pool instead of destroyed, since cameras of different sizes may alternate.
        if (!kept.TryGetValue(name.Id, out var picture) || picture.IsDestroyed
            || (picture.Width, picture.Height) != (target.Width, target.Height))
        {
            picture?.Return();
            kept[name.Id] = picture = RenderTexture.Borrow(target.Width, target.Height);
        }
        GpuTargets.Copy(target.Texture, (target.X, target.Y, target.Width, target.Height), picture);
        target.Use();
        ShaderGlobals.Set(name, picture);
    }

    private readonly record struct Step(Mesh? Mesh, Material? Material, Matrix4x4 Place, ShaderName Name);
}
