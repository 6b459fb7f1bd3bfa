/*
 * Draws the source with a blurred copy of its bright parts on top. Pass 1 keeps what is bright,
 * pass 2 blurs it along one direction at a time, and pass 0 adds the result to the source. Two
 * small borrowed pictures take turns as input and output, so that no pass reads the picture it
 * writes.
 */
namespace Tours.Scenes;

/// <summary>Bright places shine over their edges: an image effect of several passes through borrowed pictures.</summary>
internal sealed partial class SoftGlow : Component, IImageEffect
{
    /// <summary>
    /// The passes are called by their order here. A channel of 0.95 leaves (0.95 - 0.92) * 5 = 0.15
    /// of glow, and the blur's weights add up to 0.2 + 8 * 0.1 = 1, so it keeps the brightness.
    /// </summary>
    private const string Text = """
        property _MainTex texture white
        property _Glow texture black
        property _Way vector 1 0 0 0
        [common]
        varying vec2 uv;
        #ifdef VERTEX
        void main()
        {
            uv = Position.xy * 0.5 + 0.5;
            gl_Position = vec4(Position.xy, 0.0, 1.0);
        }
        #endif
        [pass]
        depth always
        write off
        [vertex]
        [fragment]
        void main() { Pixel = texture(_MainTex, uv) + texture(_Glow, uv) * 0.7; }
        [pass]
        depth always
        write off
        [vertex]
        [fragment]
        void main() { Pixel = max(texture(_MainTex, uv) - 0.92, 0.0) * 5.0; }
        [pass]
        depth always
        write off
        [vertex]
        [fragment]
        void main()
        {
            vec2 way = _Way.xy / vec2(textureSize(_MainTex, 0));
            vec4 sum = texture(_MainTex, uv) * 0.2;
            for (int i = 1; i <= 4; i++) sum += (texture(_MainTex, uv + way * i) + texture(_MainTex, uv - way * i)) * 0.1;
            Pixel = sum;
        }
        """;

    private readonly Material material = new(new Shader("Soft glow", Text));

    public void Apply(RenderTexture source, RenderTexture target)
    {
        // At a quarter of the size, the blur's four steps reach about 16 pixels of the source to
        // each side.
        var (one, two) = (RenderTexture.Borrow(source.Width / 4, source.Height / 4),
            RenderTexture.Borrow(source.Width / 4, source.Height / 4));
        one.Fill(source, material, 1);
        material.Set("_Way", new Vector4(1, 0, 0, 0));
        two.Fill(one, material, 2);
        material.Set("_Way", new Vector4(0, 1, 0, 0));
        one.Fill(two, material, 2);
        material.Set("_Glow", one);
        target.Fill(source, material, 0);
        // Returned only now, because the last fill still reads it as the glow.
        one.Return();
        two.Return();
    }
}
