using System.Numerics;
using Engine;
using Pack.Art.Studio;

namespace Pack.Art.Figures;

/// <summary>A skeleton in its resting pose, the base for meshes, motions and object trees.</summary>
internal sealed class Rig
{
    private readonly List<(string Name, int Parent, Vector3 Joint)> bones = [];
    private readonly List<(int Number, string? Bone, Vector3 Place)> points = [];
    private Vector3 offset;

    public int Count => bones.Count;

    public IEnumerable<string> Names => bones.Select(static b => b.Name);

    public int this[string bone] => bones.FindIndex(b => b.Name == bone) is >= 0 and var at
        ? at
        : throw new ArgumentException($"The skeleton has no bone \"{bone}\".", nameof(bone));

    /// <summary>Adds a bone that turns around a joint, whose position is relative to the figure's feet.</summary>
    public Rig Bone(string name, string? parent, float x, float y, float z)
    {
        bones.Add((name, parent is null ? -1 : this[parent], new Vector3(x, y, z)));
        return this;
    }

    /// <summary>Sets bones and mesh off the place where the game has the figure. Points without a bone stay there.</summary>
    public Rig Offset(float x, float y, float z)
    {
        offset = new Vector3(x, y, z);
        return this;
    }

    /// <summary>
    /// Adds a point that moves with a bone, or with the whole figure. By number: 0 feet, 1 above the head, 2 a little below the
    /// place where hits land, 3 chest, 4 and 5 right and left hand, 6 back, 8 ground, 98 a rider's feet, 99 name plate.
    /// </summary>
    public Rig Point(int number, string? bone, float x, float y, float z)
    {
        points.Add((number, bone, new Vector3(x, y, z)));
        return this;
    }

    public Vector3 Joint(string bone) => bones[this[bone]].Joint;

    /// <summary>The transformations from the figure's space into the space of each bone, in the resting pose.</summary>
    public Matrix4x4[] BindPoses() => [.. bones.Select(static b => Matrix4x4.CreateTranslation(-b.Joint))];

    /// <summary>The path of a bone below the figure's object, as motions refer to it.</summary>
    public string PathOf(int bone) =>
        bones[bone].Parent < 0 ? bones[bone].Name : PathOf(bones[bone].Parent) + "/" + bones[bone].Name;

    public Vector3 RestPosition(int bone) =>
        bones[bone].Joint - (bones[bone].Parent < 0 ? -offset : bones[bones[bone].Parent].Joint);

    /// <summary>Creates the bones as objects below the figure's object, in order.</summary>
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

    /// <summary>
    /// Creates the points as objects on their bones. The index in the list is the point's number; unused numbers are null.
    /// </summary>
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

    /// <summary>Builds a mesh that is bound to these bones.</summary>
    public Mesh Finish(MeshBuilder b, int id)
    {
        var mesh = SharedCorners.Share(b.Build("s_" + id));
        mesh.BindPoses = BindPoses();
        return mesh;
    }
}
