/*
 * Checks that MeshMerger joins meshes into one, with a submesh for each and with vertex and bone
 * numbers shifted past those of the meshes before.
 */
using System.Numerics;

namespace Engine.Tests.Drawing;

public class MeshMergerTests
{
    [Fact]
    public void Each_mesh_becomes_a_submesh_and_its_bones_follow_those_of_the_meshes_before_it()
    {
        var body = new MeshBuilder { Bone = 1 }.Box(Vector3.Zero, Vector3.One).Build("body");
        body.BindPoses = [Matrix4x4.Identity, Matrix4x4.CreateTranslation(1, 0, 0)];
        var head = new MeshBuilder { Bone = 0 }.Triangle(Vector3.Zero, Vector3.UnitY, Vector3.UnitX).Build("head");
        head.BindPoses = [Matrix4x4.CreateTranslation(0, 2, 0)];

        var merged = MeshMerger.Merge("bodyhead", [body, head]);

        Assert.Equal([new SubMesh(0, 36), new SubMesh(36, 3)], merged.SubMeshes);
        // The body has two bind poses, so the head's bone 0 becomes 2, and there are three poses
        // in all.
        Assert.Equal((1, 2, 3), (merged.Weights[0].Bone0, merged.Weights[^1].Bone0, merged.BindPoses.Length));
        // The head's first index, 0, moves up by the number of the body's positions.
        Assert.Equal(body.Positions.Length, merged.Indices[36]);
        Assert.Equal(Vector3.UnitX, merged.Positions[^1]);
    }

    [Fact]
    public void A_mesh_without_weights_follows_its_bone_and_missing_bind_poses_are_identities()
    {
        var body = new MeshBuilder { Bone = 1 }.Box(Vector3.Zero, Vector3.One).Build("body");
        var sword = new MeshBuilder().Box(Vector3.Zero, Vector3.One).Build("sword");
        sword.BindPoses = [Matrix4x4.CreateTranslation(3, 0, 0)];

        var merged = MeshMerger.Merge("bodysword", [body, sword]);

        // The body uses bone 1 without having poses, so two identities fill its places and the
        // sword's pose comes third, as bone 2.
        Assert.Equal([Matrix4x4.Identity, Matrix4x4.Identity, sword.BindPoses[0]], merged.BindPoses);
        Assert.Equal(BoneWeights.Single(2), merged.Weights[^1]);
    }
}
