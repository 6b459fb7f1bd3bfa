using Engine;
using Pack.Art.Studio;

namespace Pack.Art.Shaders;

/// <summary>
/// The shaders of scenes: solid surfaces and water. Baked light, the shadows of figures, weather and time of day come from values
/// that the client sets for all materials.
/// </summary>
internal static class SceneShaders
{
    public const string Keywords = "Q_WEATHER Q_LIGHTMAP_TURN";

    /// <summary>The side length of the area with baked light, in units, around the scene's centre.</summary>
    public const int LightMapReach = 96;

    /// <summary>Code for the fragment stage of everything in a scene.</summary>
    public static readonly string Surroundings = $$"""
        uniform sampler2D _MainLightmap;
        uniform sampler2D _SubLightmap;
        uniform float _LightmapTurnWeight;
        uniform vec4 _MainFogColor, _SubFogColor, _MainFogDistance, _SubFogDistance;
        uniform vec4 _WeatherDir, _WeatherColor;
        uniform vec4 _GlobalSceneColor;    // clear until the client sets it

        // The alpha is the brightness of open ground in the light map; places near lanterns are brighter.
        vec3 lightMap(vec2 at)
        {
            vec4 light = texture(_MainLightmap, at);
        #ifdef Q_LIGHTMAP_TURN
            light = mix(light, texture(_SubLightmap, at), _LightmapTurnWeight);
        #endif
            return light.rgb / light.a;
        }

        // The share of open daylight that reaches a place. It is baked for the ground and for low things on it, including slopes.
        // Walls get a part of it; the corner of the map holds the light for roofs and tree crowns.
        vec3 bakedLight(vec3 place, vec3 normal)
        {
            vec3 open = lightMap(vec2(0.0));
            float lies = smoothstep(0.5, 0.6, normal.y);
            float onWall = 0.6 * (1.0 - smoothstep(0.8, 5.0, place.y));
            float onTop = 1.0 - smoothstep({{Stage.LowThings - 0.5f}}, {{Stage.LowThings - 0.2f}}, place.y);
            return mix(open, lightMap(place.xz / {{LightMapReach}}.0 + 0.5), mix(onWall, onTop, lies));
        }

        vec3 inWeather(vec3 color, vec3 normal)
        {
        #ifdef Q_WEATHER
            float facing = dot(normal, normalize(_WeatherDir.xyz)) * 0.5 + 0.5;
            color *= mix(vec3(1.0), _WeatherColor.rgb, facing);
        #endif
            return color;
        }

        vec3 inAir(vec3 color, vec3 place)
        {
            if (_GlobalSceneColor.a > 0.0) color *= _GlobalSceneColor.rgb;
        #ifdef Q_LIGHTMAP_TURN
            vec4 range = mix(_MainFogDistance, _SubFogDistance, _LightmapTurnWeight);
            vec3 fog = mix(_MainFogColor.rgb, _SubFogColor.rgb, _LightmapTurnWeight);
            float far = (distance(place, CameraPosition.xyz) - range.x) / max(range.y - range.x, 0.001);
            return mix(color, fog, clamp(far, 0.0, 1.0) * FogColor.a);
        #else
            return inFog(color, place);
        #endif
        }
        """;

    private static readonly string Surface = $$"""
        // Ground, houses, trees. With _Glow a surface shines by itself, like the paper of lanterns; with _Sway it moves in
        // the wind, the higher the more.
        tag RenderType Scene
        keyword {{Keywords}} Q_SHADOW
        property _MainTex texture white
        property _Color color 1 1 1 1
        property _Glow float 0
        property _Sway float 0
        property _ShadowColor color 0.5 0.56 0.68 1

        [common]
        varying vec3 place;
        varying vec3 normal;
        varying vec2 uv;
        varying vec4 tint;
        #ifdef VERTEX
        void main()
        {
            place = worldPosition();
            // Leaves let light through: they are lit like the ground rather than by their own facets.
            normal = worldNormal() + vec3(0.0, 1.6 * _Sway, 0.0);
            if (_Sway > 0.0) normal = normalize(normal);
            float high = max(place.y, 0.0);
            vec2 wind = vec2(sin(Time.x * 1.1 + place.x * 0.35 + place.z * 0.22), sin(Time.x * 0.83 + place.z * 0.4));
            place.xz += wind * (_Sway * high * min(high, 4.0) * 0.012);
            uv = inArea(Uv, _MainTexArea);
            tint = VertexColor * _Color;
            gl_Position = toScreen(place);
        }
        #else
        {{Surroundings}}

        uniform sampler2D _ShadowMap;
        uniform sampler2D _ShadowFalloffMap;
        uniform mat4 _ShadowMatrixVP;
        uniform vec4 _ShadowProjParams;    // w: 1 / the depth range of the shadow map

        // The light that remains in the shadow of a figure; the farther away the figure, the fainter its shadow.
        vec3 shadowAt(vec3 place)
        {
            vec3 at = (_ShadowMatrixVP * vec4(place, 1.0)).xyz * 0.5 + 0.5;
            if (isOutside(at.xy, vec2(0.0), vec2(1.0))) return vec3(1.0);
            vec2 texel = 1.0 / vec2(textureSize(_ShadowMap, 0));
            float dark = 0.0;
            for (int i = 0; i < 9; i++)
            {
                float behind = at.z - colorToDepth(texture(_ShadowMap, at.xy + vec2(i % 3 - 1, i / 3 - 1) * texel));
                if (behind > _ShadowProjParams.w * 0.06) dark += texture(_ShadowFalloffMap, vec2(behind * 2.0, 0.5)).r;
            }
            return mix(vec3(1.0), _ShadowColor.rgb, dark / 9.0);
        }
        #endif

        [pass]
        [vertex]
        [fragment]
        void main()
        {
            vec3 n = normal;
            if (dot(n, n) < 0.01)
            {
                vec3 facet = cross(dFdy(place), dFdx(place));
                n = normalize(faceforward(facet, place - CameraPosition.xyz, facet));
            }
            // Walls and plants have the light of the ground in front of them; slopes that of a place a little farther up, since
            // the baked edges are blurred.
            float ahead = _Sway > 0.0 ? 0.6 : 0.6 - 0.75 * smoothstep(0.5, 0.6, n.y);
            vec3 baked = bakedLight(place + vec3(n.x, 0.0, n.z) * ahead, n);
        #ifdef Q_SHADOW
            // A figure's shadow doesn't darken a place that is already in the shade. All colours darken equally, or the light
            // of lanterns would turn green.
            float bright = dot(baked, vec3(0.333)), open = dot(lightMap(vec2(0.0)), vec3(0.333));
            baked *= min(vec3(1.0), shadowAt(place) * max(1.0, open / bright));
        #endif
            vec3 light = mix(lightOn(place, n) * baked, vec3(1.35, 1.5, 1.2), _Glow);
            vec4 color = texture(_MainTex, uv) * tint;
            Pixel = vec4(inAir(inWeather(color.rgb * light, n), place), color.a);
        }
        """;

    private static readonly string Water = $$"""
        // Moving water. At the highest detail it refracts the ground below it and reflects its shores.
        queue 2600
        tag RenderType Transparent
        keyword {{Keywords}}
        property _Color color 0.24 0.46 0.55 1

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
        vec3 skyOver(vec3 way) { return mix(SkyHorizon.rgb, SkyTop.rgb, smoothstep(0.0, 0.7, way.y)) * lightMap(vec2(0.0)); }

        vec3 onWater(vec3 below, vec3 mirrored, vec3 n, vec3 way, float flat_)
        {
            // Long flat sparks that come and go.
            float wave = sin(place.z * 3.1 + sin(place.x * 0.7 + Time.x * 0.3) * 1.6 + Time.x * 0.5) * sin(place.x * 0.9 - Time.x * 0.2);
            float glint = pow(max(dot(way, -SunDirection.xyz), 0.0), 60.0) * 0.7 + smoothstep(0.88, 1.0, wave) * 0.2;
            vec3 color = mix(below, mirrored, 0.16 + 0.6 * flat_ * flat_) + SunColor.rgb * glint * lightMap(vec2(0.0));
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

    public static IEnumerable<Shader> All() => [new("Scene/Surface", Surface), new("Scene/Water", Water)];
}
