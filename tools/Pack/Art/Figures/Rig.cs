using System.Numerics;
using Engine;

namespace Pack.Art.Figures;

/// <summary>A skeleton in its resting pose, from which meshes, motions and object trees are made.</summary>
internal sealed class Rig
{
    private readonly List<(string Name, int Parent, Vector3 Joint)> bones = [];
    private readonly List<(int Number, string? Bone, Vector3 Place)> points = [];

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

    /// <summary>
    /// Adds a place that moves with a bone, or with the figure as a whole. By number: 0 the feet, 1 over the head, 2 a little
    /// below where blows land, 3 the chest, 4 and 5 the right and left hand, 6 the back, 8 the ground, 98 a rider's feet, 99 the
    /// name plate.
    /// </summary>
    public Rig Point(int number, string? bone, float x, float y, float z)
    {
        points.Add((number, bone, new Vector3(x, y, z)));
        return this;
    }

    public Vector3 Joint(string bone) => bones[this[bone]].Joint;

    /// <summary>From the figure's feet into each bone, in the resting pose.</summary>
    public Matrix4x4[] BindPoses() => [.. bones.Select(static b => Matrix4x4.CreateTranslation(-b.Joint))];

    /// <summary>From the figure's object down, as motions name it.</summary>
    public string PathOf(int bone) =>
        bones[bone].Parent < 0 ? bones[bone].Name : PathOf(bones[bone].Parent) + "/" + bones[bone].Name;

    public Vector3 RestPosition(int bone) =>
        bones[bone].Joint - (bones[bone].Parent < 0 ? Vector3.Zero : bones[bones[bone].Parent].Joint);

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

    /// <summary>The points as objects on their bones, each at its number; numbers without one are empty.</summary>
    public List<SceneObject?> BuildPoints(SceneObject figure, List<SceneObject?> boneObjects)
    {
        var objects = new List<SceneObject?>();
        foreach (var (number, bone, place) in points)
        {
            while (objects.Count <= number) objects.Add(null);
            var holder = bone is null ? figure : boneObjects[this[bone]];
            objects[number] =
                new SceneObject("_Point" + number,
                holder)
                { LocalPosition = place - (bone is null ? Vector3.Zero : Joint(bone)) };
        }
        return objects;
    }

    /// <summary>The mesh over these bones.</summary>
    public Mesh Finish(MeshBuilder b, int id)
    {
        var mesh = b.Build("s_" + id);
        mesh.BindPoses = BindPoses();
        return mesh;
    }
}
