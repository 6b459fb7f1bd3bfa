/*
 * Puts together the source texts of two shaders, one for solid surfaces and one for water, from
 * shared pieces of shader code; All wraps them in Shader objects. Air holds weather and fog,
 * BakedLight reads the light map, and OpenLight gives the light of places that baked light doesn't
 * reach. CharacterShaders inserts Keywords, Air and BakedLight into its own texts, so a change to
 * these reaches figures too. The static readonly texts are filled from top to bottom: each must
 * stand below those it inserts, or it would insert null, which leaves a gap without an error here.
 * Constants are exempt from this order.
 */
using Engine;
using Pack.Art.Studio;

namespace Pack.Art.Shaders;

/// <summary>
/// The shaders of scenes: solid surfaces and water. Baked light, the shadows of figures, weather and time of day come from values
/// that the client sets for all materials.
/// </summary>
internal static class SceneShaders
{
    /// <summary>
    /// The keywords on which the #ifdef branches of Air and OpenLight depend, so a shader that
    /// inserts either piece names them in its keyword line. Q_WEATHER tints colours by how far they
    /// face the weather's direction. Q_LIGHTMAP_TURN replaces the scene's own fog range and colour
    /// with a mix of the main and sub values by _LightmapTurnWeight; the strength of the fog still
    /// comes from FogColor.a in both cases. The names are separated by spaces, with none at the
    /// ends, because further keywords stand beside them in the same line.
    /// </summary>
    public const string Keywords = "Q_WEATHER Q_LIGHTMAP_TURN";

    /// <summary>The side length of the area with baked light, in units, around the scene's centre.</summary>
    public const int LightMapReach = 96;

    /// <summary>Weather, time of day, fog and the reach of baked light, for both stages.</summary>
    public static readonly string Air = $$"""
        uniform float _LightmapTurnWeight;
        uniform vec4 _MainFogColor, _SubFogColor, _MainFogDistance, _SubFogDistance;
        uniform vec4 _WeatherDir, _WeatherColor;
        uniform vec4 _GlobalSceneColor;    // clear until the client sets it

        vec3 inWeather(vec3 color, vec3 normal)
        {
        #ifdef Q_WEATHER
            float facing = dot(normal, normalize(_WeatherDir.xyz)) * 0.5 + 0.5;
            color *= mix(vec3(1.0), _WeatherColor.rgb, facing);
        #endif
            return _GlobalSceneColor.a > 0.0 ? color * _GlobalSceneColor.rgb : color;
        }

        // The share of fog in front of a place, not yet limited to 0 and 1.
        float fogAt(vec3 place)
        {
        #ifdef Q_LIGHTMAP_TURN
            vec4 range = mix(_MainFogDistance, _SubFogDistance, _LightmapTurnWeight);
        #else
            vec4 range = FogRange;
        #endif
            return (distance(place, CameraPosition.xyz) - range.x) / max(range.y - range.x, 0.001);
        }

        vec3 fogColor()
        {
        #ifdef Q_LIGHTMAP_TURN
            return mix(_MainFogColor.rgb, _SubFogColor.rgb, _LightmapTurnWeight);
        #else
            return FogColor.rgb;
        #endif
        }

        vec3 behindFog(vec3 color, float share) { return mix(color, fogColor(), clamp(share, 0.0, 1.0) * FogColor.a); }

        // Where a place's light is in the light map.
        vec2 bakedSpot(vec3 place) { return place.xz / {{LightMapReach}}.0 + 0.5; }

        // How much baked light counts on the ground, and by how much less with each unit of height. It is baked for the ground
        // and for low things on it, including slopes. Walls get a part of it. The share is limited to 0 and 1 only for each
        // pixel: large triangles reach from the ground to far above the height at which baked light ends.
        vec2 bakedShare(float lies) { return mix(vec2(5.0, 1.0) / 7.0, vec2({{Stage.LowThings - 0.2f}}, 1.0) / 0.3, lies); }
        """;

    /// <summary>The light that is baked for a scene, for the fragment stage.</summary>
    public const string BakedLight = """
        uniform sampler2D _Lightmap;    // for the present time of day

        // The alpha is the brightness of open ground in the light map; places near lanterns are brighter.
        vec3 lightMap(vec2 at)
        {
            vec4 light = texture(_Lightmap, at);
            return light.rgb / light.a;
        }
        """;

    /// <summary>
    /// Mixes white with _NightLight by the turn weight: at a weight of 0.25, a night value of 0.4
    /// gives 0.75 + 0.25 * 0.4 = 0.85. It is the value to which baked light fades with height, so a
    /// change here shifts walls, roofs and water together. The piece must come after Air, which
    /// declares _LightmapTurnWeight, and the shader around it must have the property _NightLight.
    /// Surface calls it once for each corner in the vertex stage and passes the result on flat;
    /// Water calls it for each pixel.
    /// </summary>
    private const string OpenLight = """
        // The light that roofs and tree crowns get, like any open place.
        vec3 openLight()
        {
        #ifdef Q_LIGHTMAP_TURN
            return mix(vec3(1.0), _NightLight.rgb, _LightmapTurnWeight);
        #else
            return vec3(1.0);
        #endif
        }
        """;

    /// <summary>
    /// Baked light, weather and fog for each pixel of water. Solid surfaces compute them for each facet or corner.
    /// </summary>
    private static readonly string Surroundings = $$"""
        {{Air}}

        {{BakedLight}}

        {{OpenLight}}

        vec3 bakedLight(vec3 place, vec3 normal)
        {
            vec2 share = bakedShare(smoothstep(0.5, 0.6, normal.y));
            return mix(openLight(), lightMap(bakedSpot(place)), clamp(share.x - share.y * place.y, 0.0, 1.0));
        }

        vec3 inAir(vec3 color, vec3 place) { return behindFog(color, fogAt(place)); }
        """;

    /// <summary>
    /// The vertex stage computes colour, fog and light, and the fragment stage only looks up maps
    /// and mixes. The share of baked light travels as two flat numbers and is worked out with the
    /// pixel's height: a wall gets 5/7 at the ground, about 0.36 at height 2.5 and none from 5
    /// upwards. Swaying must move the place before the screen position and the map places are taken
    /// from it. In a figure's shadow, baked light half as bright as open light doubles the shadow
    /// factor, so the default green of 0.56 becomes 1.12, is capped at 1 and darkens nothing.
    /// </summary>
    private static readonly string Surface = $$"""
        // Ground, houses, trees. With _Glow a surface shines by itself, like the paper of lanterns; with SWAYS it moves in
        // the wind, the higher the more. It fills most of the screen, so whatever can be is computed for each facet or corner,
        // even what is the same everywhere. Facets share corners: what depends on the normal must be flat.
        tag RenderType Scene
        keyword {{Keywords}} Q_SHADOW SWAYS
        property _Color color 1 1 1 1
        property _Glow float 0
        property _ShadowColor color 0.5 0.56 0.68 1
        property _NightLight color 1 1 1 1

        [common]
        flat varying vec4 lit;    // the colour in the light of sun and sky
        flat varying vec3 glow;
        flat varying vec3 open;    // the light of open places
        flat varying vec3 fog;
        flat varying vec4 light;   // how far the light is from the place in the light map; how much it counts
        varying vec3 spot;     // place in the light map; height
        varying vec4 seen;     // place in the shadow map; share of fog
        {{Air}}
        #ifdef VERTEX
        {{OpenLight}}

        uniform mat4 _ShadowMatrixVP;

        void main()
        {
            vec3 place = worldPosition();
            vec3 n = worldNormal();
        #ifdef SWAYS
            // Leaves let light through: they are lit like the ground rather than by their own facets.
            n = normalize(n + vec3(0.0, 1.6, 0.0));
            float high = max(place.y, 0.0);
            vec2 wind = vec2(sin(Time.x * 1.1 + place.x * 0.35 + place.z * 0.22), sin(Time.x * 0.83 + place.z * 0.4));
            place.xz += wind * (high * min(high, 4.0) * 0.012);
        #endif
            gl_Position = toScreen(place);

            vec4 tint = VertexColor * _Color;
            vec3 color = inWeather(tint.rgb, n);
            lit = vec4(color * daylightOn(n) * (1.0 - _Glow), tint.a);
            glow = color * vec3(1.35, 1.5, 1.2) * _Glow;
            open = openLight();
            fog = fogColor();
            // Walls and plants have the light of the ground in front of them; slopes that of a place a little farther up, since
            // the baked edges are blurred.
            float lies = smoothstep(0.5, 0.6, n.y), ahead = 0.6;
        #ifndef SWAYS
            ahead -= 0.75 * lies;
        #endif
            light = vec4(bakedSpot(n * ahead) - 0.5, bakedShare(lies));
            spot = vec3(bakedSpot(place), place.y);
            seen = vec4((_ShadowMatrixVP * vec4(place, 1.0)).xyz * 0.5 + 0.5, fogAt(place) * FogColor.a);
        }
        #else
        {{BakedLight}}

        uniform sampler2D _ShadowMap;
        uniform vec4 _ShadowProjParams;    // w: 1 / the depth range of the shadow map

        // The light that remains in the shadow of a figure; the farther away the figure, the fainter its shadow.
        vec3 shadowAt(vec3 at)
        {
            // How much of the place a figure hides from the sun, and the figure's depth by that share. Two looks beside the
            // place, 0.6 pixels away where the map is smallest, soften the edges.
            const vec2 aside = vec2(0.00045, 0.0008);
            vec2 figure = 1.0 - 0.5 * (texture(_ShadowMap, at.xy + aside) + texture(_ShadowMap, at.xy - aside)).gr;
            float behind = at.z - figure.y / max(figure.x, 0.01);
            if (behind < _ShadowProjParams.w * 0.06 || isOutside(at.xy, vec2(0.002), vec2(0.998))) return vec3(1.0);
            return mix(vec3(1.0), _ShadowColor.rgb, figure.x * max(1.0 - 8.0 * behind * behind * behind, 0.0));
        }
        #endif

        [pass]
        [vertex]
        [fragment]
        void main()
        {
            vec3 baked = mix(open, lightMap(spot.xy + light.xy), clamp(light.z - light.w * spot.z, 0.0, 1.0));
        #ifdef Q_SHADOW
            // A figure's shadow doesn't darken a place that is already in the shade. All colours darken equally, or the light
            // of lanterns would turn green.
            baked *= min(vec3(1.0), shadowAt(seen.xyz) * max(1.0, open.g / baked.g));
        #endif
            Pixel = vec4(mix(lit.rgb * baked + glow, fog, clamp(seen.w, 0.0, 1.0)), lit.a);
        }
        """;

    /// <summary>
    /// Both versions share the waves, sky and sparks, and differ in how the ground shows through.
    /// The lower detail lets blending do it, with an alpha of 0.86. The higher one reads the ground
    /// from _MORVGrabTexture, shifted by the waves, and mixes it in itself, so it writes without
    /// blending. For the shore it projects a point 7 units along the reflected ray into the same
    /// texture and fades the result out near the texture's borders. The mirrored share grows from
    /// 0.16 when seen from straight above to 0.76 at a level view. Queue 2600 lies between solid
    /// figures, at 2440 and 2450, and transparent ones, at 2900.
    /// </summary>
    private static readonly string Water = $$"""
        // Moving water. At the highest detail it refracts the ground below it and reflects its shores.
        queue 2600
        tag RenderType Transparent
        keyword {{Keywords}}
        property _Color color 0.24 0.46 0.55 1
        property _NightLight color 1 1 1 1

        [common]
        varying vec3 place;
        #ifdef VERTEX
        void main()
        {
            place = worldPosition();
            gl_Position = toScreen(place);
        }
        #else
        {{Surroundings}}

        // Three trains of waves; far away they are too small to be seen.
        vec3 surfaceNormal()
        {
            vec2 at = place.xz;
            float t = Time.x;
            vec2 slope = vec2(0.8, 0.5) * cos(dot(at, vec2(0.8, 0.5)) * 1.3 + t * 0.7) * 0.022
                + vec2(-0.4, 0.9) * cos(dot(at, vec2(-0.4, 0.9)) * 2.9 - t * 1.1) * 0.016
                + vec2(0.9, -0.7) * cos(dot(at, vec2(0.9, -0.7)) * 5.3 + t * 1.7) * 0.012;
            return normalize(vec3(-slope.x, 1.0 + distance(place, CameraPosition.xyz) * 0.02, -slope.y));
        }

        // The sky has the light of an open place: neither lanterns nor roofs change it.
        vec3 skyOver(vec3 way) { return mix(SkyHorizon.rgb, SkyTop.rgb, smoothstep(0.0, 0.7, way.y)) * openLight(); }

        vec3 onWater(vec3 below, vec3 mirrored, vec3 n, vec3 way, float flat_)
        {
            // Long flat sparks that come and go.
            float wave = sin(place.z * 3.1 + sin(place.x * 0.7 + Time.x * 0.3) * 1.6 + Time.x * 0.5) * sin(place.x * 0.9 - Time.x * 0.2);
            float glint = pow(max(dot(way, -SunDirection.xyz), 0.0), 60.0) * 0.7 + smoothstep(0.88, 1.0, wave) * 0.2;
            vec3 color = mix(below, mirrored, 0.16 + 0.6 * flat_ * flat_) + SunColor.rgb * glint * openLight();
            return inAir(inWeather(color, n), place);
        }
        #endif

        [detail 1000]
        [pass]
        blend alpha
        write off
        [vertex]
        [fragment]
        void main()
        {
            vec3 sight = normalize(place - CameraPosition.xyz), n = surfaceNormal(), way = reflect(sight, n);
            vec3 light = bakedLight(place, n);
            Pixel = vec4(onWater(_Color.rgb * light, skyOver(way), n, way, 1.0 + sight.y), 0.86);
        }

        [detail 3000]
        [pass]
        write off
        [vertex]
        [fragment]
        uniform sampler2D _MORVGrabTexture;
        uniform mat4 _WaterProjectMatrix;

        void main()
        {
            vec3 sight = normalize(place - CameraPosition.xyz), n = surfaceNormal(), way = reflect(sight, n);
            vec3 light = bakedLight(place, n);
            vec4 ground = texture(_MORVGrabTexture, gl_FragCoord.xy * TargetSize.zw + n.xz * 0.25);
            // Things that stand out of the water aren't refracted as its ground.
            vec3 below = mix(ground.rgb, _Color.rgb * light, 0.62 + 0.38 * ground.a);
            vec4 seen = _WaterProjectMatrix * vec4(place + way * 7.0, 1.0);
            vec4 shore = texture(_MORVGrabTexture, seen.xy / seen.w);
            vec2 inside = smoothstep(0.0, 0.2, 0.5 - abs(seen.xy / seen.w - 0.5));
            // Seen from above, the water reflects what is high over it, which is the sky.
            float isShore = shore.a * inside.x * inside.y * smoothstep(0.5, 0.25, way.y);
            vec3 mirrored = mix(skyOver(way), shore.rgb, isShore);
            Pixel = vec4(onWater(below, mirrored, n, way, 1.0 + sight.y), 1.0);
        }
        """;

    /// <summary>
    /// Each call makes two new Shader objects, while their texts are put together only once, when
    /// the class is initialised. A text added to this list must therefore be complete by then:
    /// values that change at run time reach the shaders as uniforms, properties or keywords, not
    /// through these strings. CharacterShaders has an All of the same form for figures.
    /// </summary>
    public static IEnumerable<Shader> All() => [new("Scene/Surface", Surface), new("Scene/Water", Water)];
}
