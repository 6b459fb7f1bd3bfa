using Engine;
using MORV.AvatarExt;

namespace Pack.Art.Figures;

/// <summary>One kind of figure: the model with its skeleton and motions, and the parts that it can wear.</summary>
/// <param name="Id">The number by which tables name the model.</param>
/// <param name="Skins">
/// The parts by their ids: meshes for the figure's bones. The model shows the first part until the game sets others.
/// </param>
internal sealed record Figure(int Id, Rig Rig, IReadOnlyDictionary<string, MotionClip> Motions, IReadOnlyDictionary<int,
    Mesh> Skins)
{
    /// <summary>Returns the model template first, then the assets that it uses.</summary>
    public IEnumerable<Asset> Model()
    {
        if (!Motions.ContainsKey("Idle"))
            throw new InvalidDataException(
                $"The figure {Id} needs a motion \"Idle\", which it also shows for all that it lacks.");
        MotionClip[] clips = [.. Motions.Values.Distinct()];
        Figures.Motions.Complete(Rig, clips);
        var graph = ActionGraph.Make("graph", Motions);
        var surface = new Material { Name = "surface" };
        var mesh = Skins.Values.First();
        var root = SceneObject.CreateStored(Id.ToString());
        var animator = root.Add<Animator>();
        animator.Graph = graph;
        var skin = new SceneObject("Skin", root).Add<SkinnedRenderer>();
        (skin.Mesh, skin.SharedMaterial, skin.Bones) = (mesh, surface, Rig.Build(root));
        var parts = root.Add<ModelPropsProxy>();
        (parts.Animator, parts.Renderer, parts.Bones, parts.BonesName) = (animator, skin, [.. skin.Bones], [.. Rig.Names]);
        parts.Points = Rig.BuildPoints(root, skin.Bones);
        parts.PointCount = parts.Points.Count;
        return [new Template(root) { Name = Id.ToString() }, mesh, surface, graph, .. clips];
    }
}
