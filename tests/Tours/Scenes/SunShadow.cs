/*
 * Draws shadows for a ground that uses the Ground shader. OnCreate makes an orthographic camera
 * with a texture for depths; each late step turns it along the sun, centres it near this object,
 * draws with the Depth shader and sets texture, matrix and keyword for the ground. The ground
 * compares its own depth along the light with the stored one. Both shader texts rely on the same
 * packing of a depth into three bytes, so they must change together.
 */
namespace Tours.Scenes;

/// <summary>
/// The shadows of one layer: a second camera looks along the light and keeps what it sees for the ground's shader.
/// </summary>
internal sealed class SunShadow : Component
{
    /// <summary>
    /// The cap at 0.99999 keeps a depth of 1 from wrapping round to 0 in fract. Each part gives up
    /// what the next, finer one holds, so depthAt can add them up again.
    /// </summary>
    private const string DepthText = """
        tag RenderType Opaque
        [common]
        varying float depth;
        [pass]
        [vertex]
        void main()
        {
            gl_Position = toScreen(worldPosition());
            depth = gl_Position.z * 0.5 + 0.5;
        }
        [fragment]
        // Three bytes, since a single one is too coarse.
        void main()
        {
            vec3 parts = fract(min(depth, 0.99999) * vec3(1.0, 255.0, 65025.0));
            Pixel = vec4(parts.xy - parts.yz / 255.0, parts.z, 1.0);
        }
        """;

    /// <summary>
    /// Averages nine comparisons for softer edges: with 3 of 9 lit, light is multiplied by 0.55 +
    /// 0.45 / 3 = 0.7. Over the outer tenth of the view the shadow fades out, so its border doesn't
    /// show.
    /// </summary>
    private const string GroundText = """
        tag RenderType Ground
        keyword SHADOW
        property _Color color 1 1 1 1
        [common]
        varying vec3 place;
        varying vec4 tint;
        uniform sampler2D SunView;
        uniform mat4 SunMatrix;
        [pass]
        [vertex]
        void main()
        {
            place = worldPosition();
            tint = VertexColor * _Color;
            gl_Position = toScreen(place);
        }
        [fragment]
        float depthAt(vec2 at) { return dot(texture(SunView, at).rgb, vec3(1.0, 1.0 / 255.0, 1.0 / 65025.0)); }

        void main()
        {
            vec3 light = lightOn(place, vec3(0.0, 1.0, 0.0));
        #ifdef SHADOW
            vec3 at = (SunMatrix * vec4(place, 1.0)).xyz * 0.5 + 0.5;
            vec2 texel = 1.0 / vec2(textureSize(SunView, 0));
            float lit = 0.0;
            for (int x = -1; x <= 1; x++)
                for (int y = -1; y <= 1; y++)
                    lit += step(at.z - 0.001, depthAt(at.xy + vec2(x, y) * texel));
            vec2 aside = abs(at.xy * 2.0 - 1.0);
            light *= mix(0.55, 1.0, max(lit / 9.0, smoothstep(0.9, 1.0, max(aside.x, aside.y))));
        #endif
            Pixel = vec4(inFog(tint.rgb * light, place), 1.0);
        }
        """;

    /// <summary>How far around the component's object shadows are drawn.</summary>
    private const float Reach = 14;

    private static readonly Shader Depth = new("Shadow depth", DepthText);

    private Camera view = null!;

    public static Shader Ground { get; } = new("Ground", GroundText);

    protected override void OnCreate()
    {
        view = new SceneObject("Shadow camera", Object).Add<Camera>();
        view.Enabled = false;
        (view.IsOrthographic, view.HalfHeight, view.Near, view.Far) = (true, Reach, 0.01f, Reach * 4);
        (view.Clear, view.ClearColor) = (ClearMode.Color, Color.White);
        // Point, since blending the packed bytes of neighbours would give false depths.
        view.Target = new RenderTexture(1024, 1024) { Filter = TextureFilter.Point };
    }

    protected override void OnLateStep()
    {
        if (Daylight.Current is not { } sun) return;
        view.Object.Rotation = sun.Object.Rotation;
        // Needs the rotation set above. Standing back 28 of a depth of 56 puts the object halfway.
        view.Object.Position = WholePixels(Object.Position) - view.Object.Forward * Reach * 2;
        view.DrawNow(Depth, "RenderType");
        ShaderGlobals.Set("SunView", view.Target);
        ShaderGlobals.Set("SunMatrix", view.ViewProjection);
        ShaderGlobals.SetKeyword("SHADOW", true);
    }

    /// <summary>
    /// The nearest place from which the same pixels fall on the same ground: else edges crawl while the hero walks.
    /// </summary>
    private Vector3 WholePixels(Vector3 place)
    {
        // 28 units over 1024 pixels, about 0.027 each; a place at 10.3 pixels moves back by 0.3.
        var pixel = Reach * 2 / view.Target!.Width;
        var (right, up) = (view.Object.Right, view.Object.Up);
        var (x, y) = (Vector3.Dot(place, right) / pixel, Vector3.Dot(place, up) / pixel);
        return place + (right * (MathF.Round(x) - x) + up * (MathF.Round(y) - y)) * pixel;
    }
}
