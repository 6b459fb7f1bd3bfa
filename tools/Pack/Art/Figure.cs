using Engine;

namespace Pack.Art;

/// <summary>One kind of figure: the model with its skeleton and motions, and the parts that it can wear.</summary>
/// <param name="Id">The number by which tables name the model.</param>
/// <param name="Skins">The parts by their own numbers: meshes over the figure's bones.</param>
internal sealed record Figure(int Id, Rig Rig, IReadOnlyDictionary<string, MotionClip> Motions, IReadOnlyDictionary<int, Mesh> Skins)
{
    /// <summary>The model template first, then graph and clips; it wears nothing yet.</summary>
    public IEnumerable<Asset> Model()
    {
        var graph = ActionGraph.Make("graph", Motions);
        var root = SceneObject.CreateStored(Id.ToString());
        root.Add<Animator>().Graph = graph;
        var renderer = new SceneObject("Skin", root).Add<SkinnedRenderer>();
        renderer.Bones = Rig.Build(root);
        return [new Template(root) { Name = Id.ToString() }, graph, .. Motions.Values.Distinct()];
    }
}
