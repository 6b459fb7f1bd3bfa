/*
 * Turns meshes and figures into scene objects and gives them materials, lantern glow and looped
 * motion. Put and AddBird create their object through Stand and register its mesh through Keep,
 * which holds one mesh per name. Drift describes a swaying path and hands it to Move, which
 * samples it into a clip played by the object's parent. The methods share the list `assets`, which
 * collects what is made, and the dictionary `meshes`.
 */
using System.Numerics;
using Engine;
using Pack.Art.Effects;
using Pack.Art.Figures;

namespace Pack.Art.Maps;

/// <summary>Puts objects into the scene, lights them and sets them in motion.</summary>
internal sealed partial class LakeMap
{
    private void AddBird(SceneObject parent, Figure figure, Vector3 at, float yaw, float scale)
    {
        var bird = Stand("Crane", parent, at, yaw, scale);
        var renderer = new SceneObject("Skin", bird).Add<SkinnedRenderer>();
        // The clip's length also tells the two kinds of crane apart: above one second it is a
        // standing one. Birds of a kind share the first mesh kept, so their skins must fit the
        // same bones.
        var clip = figure.Motions["Idle"];
        clip.Name = $"crane {assets.Count}";
        renderer.Mesh = Keep(figure.Skins[0], clip.Length > 1 ? "standing crane" : "flying crane");
        (renderer.SharedMaterial, renderer.Bones) = (feathers, figure.Rig.Build(bird));
        EffectBuilder.Move(bird, clip, assets);
    }

    private SceneObject Put(SceneObject parent, Mesh mesh, Vector3 at, float yaw, float scale = 1)
    {
        var o = Stand(mesh.Name, parent, at, yaw, scale);
        var renderer = o.Add<MeshRenderer>();
        // Runs even when Keep will return an earlier mesh, because the places of the lights come
        // from this one. Meshes of the same name must therefore have the same shape.
        var lights = Lanterns.Part(mesh);
        renderer.Mesh = Keep(mesh, mesh.Name);
        renderer.SharedMaterials = lights.Count > 0 ? [surface, paper] : [surface];
        foreach (var light in lights)
        {
            // As a child at the light's local place, the glow follows the object when it moves,
            // turns or is scaled.
            var shine = new SceneObject("Shine", o) { LocalPosition = light }.Add<ParticleEmitter>();
            shine.SharedMaterial = glow;
            shine.StartColor = new Color(1, 0.55f, 0.26f, 0.55f);
            (shine.Loops, shine.Shape, shine.StartSpeed) = (false, EmitterShape.Point, 0);
            shine.Lasting(2.6f);
        }
        return o;
    }

    private static SceneObject Stand(string name, SceneObject parent, Vector3 at, float yaw, float scale) =>
        new(name, parent) { LocalPosition = at, LocalAngles = new Vector3(0, yaw, 0), LocalScale = new Vector3(scale) };

    /// <summary>A moving object needs a parent of its own.</summary>
    private static SceneObject Holder(SceneObject parent, Vector3 at) => new("Place", parent) { LocalPosition = at };

    /// <summary>Lets an object drift to and fro around its place; without a `phase` it also starts there.</summary>
    private void Drift(SceneObject o, float seconds, Vector3 way, Vector3 turn, float phase = 0)
    {
        // Read once, at the call: the object must already stand in its place, and later changes to
        // it don't alter the path.
        var (place, angles) = (o.LocalPosition, o.LocalAngles);
        Move(o, seconds, share =>
        {
            // One and two full swings per loop, so the end meets the start. Sideways once and
            // ahead twice draws an eight: at a quarter of the time x is furthest out while y and z
            // are back in the middle.
            var (slow, fast) = (MathF.Sin(share * MathF.Tau + phase), MathF.Sin(share * 2 * MathF.Tau + phase));
            return (place + way * new Vector3(slow, fast, fast), angles + turn * new Vector3(fast, slow, fast));
        });
    }

    /// <summary>Lets an object follow a closed path. Its parent can play no other animation.</summary>
    private void Move(SceneObject o, float seconds, Func<float, (Vector3 Position, Vector3 Angles)> at)
    {
        // Two steps per second plus the closing pose: 10 seconds give 21 poses, the last at share
        // 1. `seconds` must be at least 0.5, or the single pose divides 0 by 0; and `at` must
        // return the same pose for 0 and 1, or the loop jumps.
        var count = (int)(seconds * 2) + 1;
        var poses = Enumerable.Range(0, count).Select(i => at((float)i / (count - 1))).ToArray();
        float[] times = [.. Enumerable.Range(0, count).Select(i => seconds * i / (count - 1))];
        var clip = new MotionClip { Name = $"way {assets.Count}", Length = seconds, Loops = true };
        clip.Tracks.Add(new MotionTrack
        {
            Path = o.Name,
            Channel = MotionChannel.Position,
            Times = times,
            Values = [.. poses.Select(static p => new Vector4(p.Position, 0))],
        });
        clip.Tracks.Add(new MotionTrack
        {
            Path = o.Name,
            Channel = MotionChannel.Rotation,
            Times = times,
            Values = [.. poses.Select(static p =>
            {
                var q = Space.FromAngles(p.Angles);
                return new Vector4(q.X, q.Y, q.Z, q.W);
            })],
        });
        // The tracks find the object by its name below the parent, so it needs a parent and a name
        // that no sibling has.
        EffectBuilder.Move(o.Parent!, clip, assets);
    }

    private Material MaterialOf(string shader, string? name = null)
    {
        // Each call makes and registers another material, even for the same shader, so keep the
        // result to share it.
        var material = new Material(others.At<Shader>("shader#" + shader)) { Name = name ?? shader };
        assets.Add(material);
        return material;
    }

    private Mesh Keep(Mesh mesh, string name)
    {
        // The first mesh of a name wins and a later one is dropped, so callers must use the
        // returned mesh, not their own.
        if (meshes.TryGetValue(name, out var known)) return known;
        mesh.Name = name;
        assets.Add(mesh);
        return meshes[name] = mesh;
    }

    /// <summary>
    /// Reaches only the children present at the call, so it belongs after Put has added the glow.
    /// </summary>
    private static void SetLayer(SceneObject o, int layer)
    {
        o.Layer = layer;
        foreach (var child in o.Children) SetLayer(child, layer);
    }
}
