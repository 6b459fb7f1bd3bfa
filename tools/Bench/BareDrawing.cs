/*
 * Draws into the GL context that is current on the calling thread, which must exist before the
 * constructor runs. The constructor binds the library to that context, copies the figure into
 * native memory and uploads it once with a skinning shader. Draw then fills the bone matrices for
 * one figure after another from the live joints, and lays the images over them as flat quads.
 * Matrices are transposed on their way to the library, because System.Numerics multiplies row
 * vectors and the shader column vectors.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Engine;
using Raylib_cs;
using static SDL.SDL3;

namespace Bench;

/// <summary>
/// Draws figures and quads by plain calls of a drawing library: one mesh call a figure, one quad after the other.
/// </summary>
internal sealed unsafe class BareDrawing : IDisposable
{
    /// <summary>
    /// Blends four bones a vertex. The matrices lead straight into world space, so mvp holds only
    /// view and projection. The array has room for 40 bones, which is the limit for a figure. The
    /// library finds attributes and uniforms by these names, so renaming one cuts it off from its
    /// data.
    /// </summary>
    private const string VertexCode = """
        #version 330
        in vec3 vertexPosition; in vec3 vertexNormal; in vec2 vertexTexCoord; in vec4 vertexColor;
        in vec4 vertexBoneIds; in vec4 vertexBoneWeights;
        uniform mat4 mvp; uniform mat4 boneMatrices[40];
        out vec3 place; out vec3 normal; out vec2 uv; out vec4 tint;
        void main()
        {
            mat4 bone = boneMatrices[int(vertexBoneIds.x)] * vertexBoneWeights.x + boneMatrices[int(vertexBoneIds.y)] * vertexBoneWeights.y
                + boneMatrices[int(vertexBoneIds.z)] * vertexBoneWeights.z + boneMatrices[int(vertexBoneIds.w)] * vertexBoneWeights.w;
            vec4 at = bone * vec4(vertexPosition, 1.0);
            place = at.xyz;
            normal = normalize(mat3(bone) * vertexNormal);
            uv = vertexTexCoord;
            tint = vertexColor;
            gl_Position = mvp * at;
        }
        """;

    /// <summary>
    /// The ambient light goes from the ground colour at n.y = -1 to the sky colour at n.y = 1, so
    /// an upright wall with n.y = 0 gets the middle of both. The directional light adds nothing to
    /// faces turned away from it.
    /// </summary>
    private const string FragmentCode = """
        #version 330
        in vec3 place; in vec3 normal; in vec2 uv; in vec4 tint;
        uniform sampler2D texture0; uniform vec4 colDiffuse;
        out vec4 pixel;
        void main()
        {
            vec4 color = texture(texture0, uv) * tint * colDiffuse;
            vec3 n = normalize(normal);
            vec3 light = mix(vec3(0.34, 0.34, 0.38), vec3(0.48, 0.54, 0.62), n.y * 0.5 + 0.5)
                + vec3(0.8, 0.72, 0.6) * max(dot(n, vec3(-0.488, 0.781, -0.39)), 0.0);
            float far = (distance(place, vec3(0.0, 9.0, -12.0)) - 25.0) / 85.0;
            pixel = vec4(mix(color.rgb * light, vec3(0.76, 0.83, 0.88), clamp(far, 0.0, 1.0) * 0.0), 1.0);
        }
        """;

    /// <summary>
    /// Joints of all figures in one row, boneCount for each, in the order of the bind poses. The
    /// count must be a multiple of boneCount, or Draw reads past the end.
    /// </summary>
    private readonly List<SceneObject> joints;
    private readonly List<UiImage> images;
    /// <summary>
    /// Taken once in the constructor, so later moves of the camera do not show here.
    /// </summary>
    private readonly Matrix4x4 view, projection;
    private readonly Matrix4x4[] poses;
    private readonly int boneCount;
    private Raylib_cs.Mesh mesh;
    private Raylib_cs.Material material;

    public BareDrawing(Engine.Mesh figure, Camera camera, List<SceneObject> joints, List<UiImage> images)
    {
        // The library opens no window. It draws into the engine's.
        Raylib.SetTraceLogLevel(TraceLogLevel.Error);
        // Must come before GlInit, which already calls GL through the functions found here.
        Rlgl.LoadExtensions((delegate* unmanaged[Cdecl]<byte*, nint>)&FindFunction);
        Rlgl.GlInit(Screen.PixelWidth, Screen.PixelHeight);
        (this.joints, this.images, boneCount, poses) = (joints, images, figure.BoneCount, figure.BindPoses);
        (view, projection) = (Matrix4x4.Transpose(camera.View), Matrix4x4.Transpose(camera.Projection));
        // There are no indices: every three vertices in a row form a triangle. The library keeps
        // these pointers, so they lead to native memory, which the garbage collector cannot move.
        mesh = new Raylib_cs.Mesh
        {
            VertexCount = figure.Positions.Length,
            TriangleCount = figure.Positions.Length / 3,
            Vertices = (float*)Copy(figure.Positions),
            Normals = (float*)Copy(figure.Normals),
            TexCoords = (float*)Copy(figure.Uvs),
            Colors = (byte*)Copy(figure.Colors),
            BoneIds = (byte*)Copy([.. figure.Weights.Select(static w => (w.Bone0, w.Bone1, w.Bone2, w.Bone3))]),
            BoneWeights = (float*)Copy([.. figure.Weights.Select(static w => w.Weights)]),
            BoneMatrices = (Matrix4x4*)Copy(new Matrix4x4[boneCount]),
            BoneCount = boneCount,
        };
        // False asks for static buffers. The vertices never change, since the shader does the
        // skinning.
        Raylib.UploadMesh(ref mesh, false);
        material = Raylib.LoadMaterialDefault();
        material.Shader = Raylib.LoadShaderFromMemory(VertexCode, FragmentCode);
    }

    public void Draw()
    {
        Rlgl.ClearColor(26, 31, 41, 255);
        Rlgl.ClearScreenBuffers();
        Rlgl.SetMatrixProjection(projection);
        Rlgl.SetMatrixModelView(view);
        Rlgl.EnableDepthTest();
        // With 30 bones and 90 joints, first takes 0, 30 and 60, which makes three mesh calls.
        for (var first = 0; first < joints.Count; first += boneCount)
        {
            // The bind pose applies first, then the joint's place in the world. One array serves
            // all figures, since DrawMesh hands it to the shader at each call.
            for (var i = 0; i < boneCount; i++) mesh.BoneMatrices[i] = Matrix4x4.Transpose(poses[i] * joints[first + i].ToWorld);
            Raylib.DrawMesh(mesh, material, Matrix4x4.Identity);
        }
        // Without the depth test the quads cover the figures, and later quads cover earlier ones.
        Rlgl.DisableDepthTest();
        DrawQuads();
        // Waits for the GPU, so a clock around Draw covers the drawing itself and not only the
        // issuing of commands.
        Gl.Finish();
    }

    /// <summary>
    /// Frees the GPU buffers and also the native arrays made by Copy.
    /// </summary>
    public void Dispose() => Raylib.UnloadMesh(mesh);

    private void DrawQuads()
    {
        // One unit is one unit of the screen, with y growing upwards from the bottom edge.
        var flat = Matrix4x4.CreateOrthographicOffCenter(0, Screen.Width, 0, Screen.Height, -1, 1);
        Rlgl.SetMatrixProjection(Matrix4x4.Transpose(flat));
        Rlgl.SetMatrixModelView(Matrix4x4.Identity);
        Rlgl.DisableBackfaceCulling();
        // The default texture is a white pixel, so the quads show the plain vertex colour.
        Rlgl.SetTexture(Rlgl.GetTextureIdDefault());
        Rlgl.Begin(DrawMode.Quads);
        Rlgl.Color4ub(51, 153, 128, 128);
        foreach (var image in images)
        {
            // The quad is 10 by 5 around the position: (100, 50) gives x from 95 to 105 and y from
            // 47.5 to 52.5.
            var (x, y) = (image.Object.Position.X - 5, image.Object.Position.Y - 2.5f);
            Rlgl.TexCoord2f(0, 0);
            Rlgl.Vertex3f(x, y, 0);
            Rlgl.TexCoord2f(1, 0);
            Rlgl.Vertex3f(x + 10, y, 0);
            Rlgl.TexCoord2f(1, 1);
            Rlgl.Vertex3f(x + 10, y + 5, 0);
            Rlgl.TexCoord2f(0, 1);
            Rlgl.Vertex3f(x, y + 5, 0);
        }
        Rlgl.End();
        // Begin and End only collect vertices. The batch has to be sent while the flat projection
        // is still set.
        Rlgl.DrawRenderBatchActive();
        Rlgl.SetTexture(0);
        Rlgl.EnableBackfaceCulling();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static nint FindFunction(byte* name) => SDL_GL_GetProcAddress(name);

    /// <summary>
    /// Copies the raw bytes into memory that the caller owns: 100 vectors of three floats take 1200
    /// bytes.
    /// </summary>
    private static void* Copy<T>(T[] values) where T : unmanaged
    {
        var size = (nuint)(values.Length * sizeof(T));
        var copy = NativeMemory.Alloc(size);
        fixed (T* source = values) NativeMemory.Copy(source, copy, size);
        return copy;
    }
}
