/*
 * Shows a floor whose tiles are multiplied by a light texture, and keeps the first rendered frame
 * on screen in a small picture. `Build` gives the floor mesh a second set of coordinates for the
 * light and hands the light texture to the shader as a global. It then adds a post, a canvas with
 * a framed raw image, and a `FrameKeeper` on the camera. That component copies the first frame it
 * is given into the image and passes each frame on.
 */
namespace Tours.Scenes;

/// <summary>
/// Light baked into a texture falls on a floor by coordinates of its own, and the first frame is kept and shown in a small frame.
/// </summary>
internal static class KeptScene
{
    /// <summary>
    /// `BakedLight` is not declared as a property, so it comes from `ShaderGlobals` and the names
    /// must match. The alpha is fixed at 1, whatever the textures hold.
    /// </summary>
    private const string FloorText = """
        property _MainTex texture white
        [common]
        varying vec2 uv;
        varying vec2 inLight;
        uniform sampler2D BakedLight;
        [pass]
        [vertex]
        void main()
        {
            uv = inArea(Uv, _MainTexArea);
            inLight = LightUv;
            gl_Position = toScreen(worldPosition());
        }
        [fragment]
        void main() { Pixel = vec4(texture(_MainTex, uv).rgb * texture(BakedLight, inLight).rgb, 1.0); }
        """;

    public static void Build()
    {
        var camera = TestScenes.AddCamera(Vector3.Zero, 12, 50);
        // Eight units square around the origin, which the light coordinates below rely on: corner
        // (-4, -4) becomes (0, 0) and (4, 4) becomes (1, 1).
        var floor = new MeshBuilder().Quad(new(-4, 0, -4), new(-4, 0, 4), new(4, 0, 4), new(4, 0, -4)).Build();
        // The tiles repeat over the floor; the light covers it once.
        floor.LightUvs = [.. floor.Positions.Select(static p => new Vector2(p.X + 4, p.Z + 4) / 8)];
        TestScenes.AddMesh("Floor", floor, Vector3.Zero,
            new Material(new Shader("Floor", FloorText)) { MainTexture = MakeTiles(), MainTextureScale = new Vector2(8) });
        ShaderGlobals.Set("BakedLight", MakeLight());
        var post = new MeshBuilder { Color = TestScenes.Lantern }.Box(Vector3.UnitY, new Vector3(0.5f, 2, 0.5f)).Build();
        TestScenes.AddMesh("Post", post, Vector3.Zero);

        var canvas = TestScenes.AddCanvas();
        var frame = new SceneObject("Frame", canvas.Object).Add<UiImage>();
        var image = new SceneObject("Kept", frame.Object).Add<UiRawImage>();
        (frame.Color, image.Rect.Size) = (TestScenes.Gold, Screen.Size * 0.25f);
        // Four units larger than the picture, so gold shows around it; the picture's size must be
        // set first.
        frame.Rect.Size = image.Rect.Size + new Vector2(4);
        frame.Object.Position = new Vector3(Screen.Size * new Vector2(0.15f, 0.84f), 0);
        // `Apply` reads `ShownIn` without a check, so it is assigned right here, before a frame is
        // rendered.
        camera.Object.Add<FrameKeeper>().ShownIn = image;
    }

    private static Texture MakeTiles()
    {
        var pixels = new byte[32 * 32 * 4];
        // Grey in the first column and row is enough for a full grid, as the neighbouring tile
        // closes the other two sides.
        for (var i = 0; i < 32 * 32; i++) pixels.AsSpan(i * 4, 4).Fill(i % 32 == 0 || i < 32 ? (byte)150 : (byte)255);
        return new Texture(32, 32, pixels) { Filter = TextureFilter.Smooth, Wrap = TextureWrap.Repeat };
    }

    /// <summary>Warm in the far right corner, cool elsewhere.</summary>
    private static Texture MakeLight()
    {
        const int size = 64;
        var pixels = new byte[size * size * 4];
        for (var i = 0; i < size * size; i++)
        {
            var away = Vector2.Distance(new Vector2(i % size, i / size) / size, new Vector2(0.85f, 0.15f));
            // Full warmth up to a distance of 0.1 from the spot, none from 0.6 on. The colour runs
            // from (90, 105, 130) to (255, 195, 110), so no byte overflows.
            var warmth = Math.Clamp(1.2f - away * 2, 0, 1);
            (pixels[i * 4], pixels[i * 4 + 1], pixels[i * 4 + 2], pixels[i * 4 + 3]) =
                ((byte)(90 + 165 * warmth), (byte)(105 + 90 * warmth), (byte)(130 - 20 * warmth), 255);
        }
        return new Texture(size, size, pixels);
    }

    /// <summary>Copies the first frame and leaves every frame as it is.</summary>
    public sealed class FrameKeeper : Component, IImageEffect
    {
        public UiRawImage ShownIn { get; set; } = null!;

        public void Apply(RenderTexture source, RenderTexture target)
        {
            // The empty picture is the mark that no frame has been kept yet.
            if (ShownIn.Picture is null)
            {
                // Not given back here, since the image goes on showing it.
                var kept = RenderTexture.Borrow(Screen.PixelWidth, Screen.PixelHeight);
                kept.Fill(source);
                ShownIn.Picture = kept;
            }
            target.Fill(source);
        }
    }
}
