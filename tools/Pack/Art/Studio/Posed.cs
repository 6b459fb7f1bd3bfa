using System.Numerics;
using Engine;
using Pack.Art.Figures;

namespace Pack.Art.Studio;

/// <summary>A figure dressed and standing still in a moment of one of its motions, for pictures.</summary>
internal static class Posed
{
    /// <param name="share">The share of the motion that has passed.</param>
    /// <param name="skins">The parts of the figure; none for the model's own skin.</param>
    public static SceneObject Take(Figure figure, string motion, float share, Vector3 at = default, float yaw = 0,
        params int[] skins)
    {
        var root = SceneObject.CreateStored(motion);
        (root.LocalPosition, root.LocalAngles) = (at, new Vector3(0, yaw, 0));
        var bones = figure.Rig.Build(root);
        foreach (var id in skins.Length > 0 ? skins : [figure.Skins.Keys.First()])
        {
            var renderer = new SceneObject("Skin", root).Add<SkinnedRenderer>();
            (renderer.Mesh, renderer.Bones) = (figure.Skins[id], bones);
        }
        var clip = figure.Motions[motion];
        foreach (var track in clip.Tracks)
        {
            var hint = 0;
            var value = track.At(share * clip.Length, ref hint);
            var bone = root.Find(track.Path)!;
            switch (track.Channel)
            {
                case MotionChannel.Position: bone.LocalPosition = new Vector3(value.X, value.Y, value.Z); break;
                case MotionChannel.Rotation: bone.LocalRotation = new Quaternion(value.X, value.Y, value.Z, value.W); break;
                case MotionChannel.Scale: bone.LocalScale = new Vector3(value.X, value.Y, value.Z); break;
            }
        }
        return root;
    }
}
