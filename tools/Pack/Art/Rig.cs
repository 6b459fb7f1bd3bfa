using System.Numerics;
using Engine;

namespace Pack.Art;

/// <summary>A skeleton in its resting pose, from which meshes, motions and object trees are made.</summary>
internal sealed class Rig
{
    private readonly List<(string Name, int Parent, Vector3 Joint)> bones = [];

    public int Count => bones.Count;

    public IEnumerable<string> Names => bones.Select(static b => b.Name);

    public int this[string bone] => bones.FindIndex(b => b.Name == bone) is >= 0 and var at
        ? at
        : throw new ArgumentException($"The skeleton has no bone \"{bone}\".", nameof(bone));

    /// <summary>Adds a bone that turns about a joint, given from the figure's feet.</summary>
    public Rig Bone(string name, string? parent, float x, float y, float z)
    {
        bones.Add((name, parent is null ? -1 : this[parent], new Vector3(x, y, z)));
        return this;
    }

    public Vector3 Joint(string bone) => bones[this[bone]].Joint;

    /// <summary>From the figure's feet into each bone, in the resting pose.</summary>
    public Matrix4x4[] BindPoses() => [.. bones.Select(static b => Matrix4x4.CreateTranslation(-b.Joint))];

    /// <summary>From the figure's object down, as motions name it.</summary>
    public string PathOf(int bone) => bones[bone].Parent < 0 ? bones[bone].Name : PathOf(bones[bone].Parent) + "/" + bones[bone].Name;

    public Vector3 RestPosition(int bone) => bones[bone].Joint - (bones[bone].Parent < 0 ? Vector3.Zero : bones[bones[bone].Parent].Joint);

    /// <summary>The bones as objects below the figure's own, in order.</summary>
    public List<SceneObject?> Build(SceneObject figure)
    {
        var objects = new List<SceneObject?>();
        for (var i = 0; i < bones.Count; i++)
        {
            var parent = bones[i].Parent < 0 ? figure : objects[bones[i].Parent];
            objects.Add(new SceneObject(bones[i].Name, parent) { LocalPosition = RestPosition(i) });
        }
        return objects;
    }
}
