using System.Numerics;
using Engine;
using Pack.Art.Studio;

namespace Pack.Art.Shaders;

/// <summary>
/// The nine shaders of figures: three kinds of surface, each in a normal version, one for figures behind walls, and a transparent
/// one. Keywords add petrification and burning.
/// </summary>
internal static class CharacterShaders
{
    private const string Head = """
        keyword Q_SIMPLE Q_CHARACTER_PETRIFY Q_CHARACTER_BURN {keywords}
        property _MainTex texture white
        property _Color color 1 1 1 1
        property _FlashColor color 1 1 1 1
        property _FlashIntensity float 0
        property _BurnMask texture white
        property _BurnColor color 0 0.5 1 1
        property _BurnCutout float 0
        property _TransparentAlpha float 1
        property _RimColorL color 0.32 0.4 0.5 1
        property _RimIntensity float {rim}
        [common]
        varying vec3 place;
        varying vec2 uv;
        varying float fog;
        flat varying vec3 normal;
        flat varying vec3 tint;
        flat varying vec3 light;    // of sun and sky
        flat varying vec4 shine;    // what it reflects; how far it turns away from the camera
        {air}
        // Panels show their figures far above the scene, where its sun and weather don't count.
        bool isInPanel(vec3 place) { return place.y > 100.0; }
        #ifdef VERTEX
        vec3 panelLight(vec3 normal)
        {
            return mix({ground light}, {sky light}, normal.y * 0.5 + 0.5) + {sun} * max(dot(normal, {to sun}), 0.0);
        }

        // Each facet has one colour and one light. The facets are small, so many pixels are drawn by several of them.
        void main()
        {
            place = worldPosition();
            normal = worldNormal();
            uv = inArea(Uv, _MainTexArea);
            tint = VertexColor.rgb * _Color.rgb;
            light = isInPanel(place) ? panelLight(normal) : daylightOn(normal);
            fog = fogAt(place);
            vec3 look = normalize(CameraPosition.xyz - place);
            float rim = pow(1.0 - max(dot(normal, look), 0.0), 3.0);
            shine = vec4(_RimColorL.rgb * (rim * _RimIntensity), rim);{shine}
            gl_Position = toScreen(place);
        }
        #else
        {baked light}
        vec3 surfaceColor()
        {
            vec3 color = texture(_MainTex, uv).rgb * tint;
        #ifdef Q_CHARACTER_PETRIFY
            color = vec3(0.46, 0.5, 0.53) * (0.6 + 0.7 * dot(color, vec3(0.3, 0.59, 0.11)));
        #endif
            color *= isInPanel(place) ? light : light * mix(lightMap(bakedSpot(place)), vec3(1.0), 0.4);
        #ifndef Q_SIMPLE
            color += shine.rgb;
        #endif
            // Without a keyword, since a variant for it would be compiled at the first hit and stop the fight for a moment.
            color = mix(color, _FlashColor.rgb, clamp((0.3 + 0.7 * shine.a) * _FlashIntensity * 0.7, 0.0, 0.9));
        #ifdef Q_CHARACTER_BURN
            // Facets have no common texture coordinates, so the mask is placed in the world and everything burns from below.
            float left = texture(_BurnMask, place.xz * 0.35 + place.y * vec2(0.3, 0.45)).r - _BurnCutout * 1.1 + 0.05;
            if (left < 0.0) discard;
            color += _BurnColor.rgb * smoothstep(0.14, 0.0, left) * step(0.001, _BurnCutout) * 1.6;
        #endif
            return isInPanel(place) ? color : behindFog(inWeather(color, normal), fog);
        }
        #endif
        """;

    /// <summary>Drawn after the scenery. A small figure marks its pixels, so that no figure behind it shines through.</summary>
    private const string Solid = """
        [pass]
        stencil always {mark} replace
        [vertex]
        [fragment]
        void main() { Pixel = vec4(surfaceColor(), 1.0); }
        """;

    /// <summary>
    /// First draws the parts that scenery or a large beast hides, as a soft outline, each pixel once: a marked pixel belongs to a
    /// small figure in front, or to another part of the same figure.
    /// </summary>
    private const string ThroughWalls = """
        [pass]
        blend alpha
        write off
        depth greater
        stencil greater 1 replace
        [vertex]
        [fragment]
        void main() { Pixel = vec4(0.45, 0.78, 0.9, 0.3 + 0.4 * pow(1.0 - abs(dot(normal, CameraForward.xyz)), 2.0)); }
        [pass]
        stencil always 1 replace
        [vertex]
        [fragment]
        void main() { Pixel = vec4(surfaceColor(), 1.0); }
        """;

    /// <summary>First draws only the depth, so that no inner sides are visible.</summary>
    private const string SeeThrough = """
        [pass]
        colors none
        [vertex]
        [fragment]
        void main() { Pixel = vec4(0.0); }
        [pass]
        blend alpha
        write off
        [vertex]
        [fragment]
        void main() { Pixel = vec4(surfaceColor(), _TransparentAlpha); }
        """;

    public static IEnumerable<Shader> All()
    {
        var light = Daytime.Portrait;
        // Panels look along z.
        var toSun = -(light with { SunAngles = light.SunAngles - new Vector3(0, Daytime.PortraitYaw, 0) }).SunWay;
        foreach (var (kind, rim, mark, shine) in new[]
        {
            ("Simple", "0.35", "1", ""),
            ("Advance", "0.6", "1",
                "\n    shine.rgb += SunColor.rgb * pow(max(dot(reflect(SunDirection.xyz, normal), look), 0.0), 24.0) * 0.16;"),
            // Large beasts are made of it, and a hero behind them must not be lost.
            ("Advance Bump", "0.6", "0",
                "\n    shine.rgb += SunColor.rgb * pow(max(dot(reflect(SunDirection.xyz, normal), look), 0.0), 48.0) * 0.3;"),
        })
        {
            var head = Head.Replace("{rim}", rim).Replace("{shine}", shine).Replace("{keywords}", SceneShaders.Keywords)
                .Replace("{air}", SceneShaders.Air).Replace("{baked light}", SceneShaders.BakedLight)
                .Replace("{ground light}", Text(light.GroundLight)).Replace("{sky light}", Text(light.SkyLight))
                .Replace("{sun}", Text(light.Sun)).Replace("{to sun}", $"vec3({toSun.X}, {toSun.Y}, {toSun.Z})");
            var solid = $"queue 2440\ntag RenderType Opaque\n{head}\n{Solid.Replace("{mark}", mark)}";
            yield return new Shader($"Q/Character {kind}", solid);
            // Older figures refer to the shader by this name.
            if (kind == "Advance") yield return new Shader("Custom/CharacterShaderPLM3", solid);
            yield return new Shader($"Q/Character {kind} Prespective",
                $"queue 2450\ntag RenderType Opaque\n{head}\n{ThroughWalls}");
            yield return new Shader($"Q/Character {kind} Semi Transparent",
                $"queue 2900\ntag RenderType Transparent\n{head}\n{SeeThrough}");
        }
    }

    private static string Text(Color color) => $"vec3({color.R}, {color.G}, {color.B})";
}
