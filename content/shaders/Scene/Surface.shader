// What stands still in a map: coloured by vertex, in the sun and in the light baked for its ground, with the shadows of figures.
// Plants sway the more the higher they reach.
tag RenderType Opaque
keyword Q_SHADOW Q_LIGHTMAP_TURN Q_WEATHER
property _MainTex texture white
property _Color color 1 1 1 1
property _Sway float 0

[common]
varying vec3 place;
varying vec3 normal;
varying vec4 tint;

[pass]
[vertex]
void main()
{
    place = worldPosition();
    // Leaves let light through: they are lit like the ground rather than by their own facets.
    normal = normalize(worldNormal() + vec3(0.0, 1.6 * _Sway, 0.0));
    float high = max(place.y, 0.0);
    vec2 wind = vec2(sin(Time.x * 1.1 + place.x * 0.35 + place.z * 0.22), sin(Time.x * 0.83 + place.z * 0.4));
    place.xz += wind * (_Sway * high * min(high, 4.0) * 0.012);
    tint = VertexColor * _Color;
    gl_Position = toScreen(place);
}

[fragment]
// Seen from above; every such picture covers 96 units a side about the origin. White is a little brighter than open ground.
uniform sampler2D _MainLightmap;
uniform sampler2D _SubLightmap;
uniform float _LightmapTurnWeight;
uniform vec4 _MainFogColor, _SubFogColor, _MainFogDistance, _SubFogDistance;
uniform sampler2D _ShadowMap, _ShadowFalloffMap;
uniform mat4 _ShadowMatrixVP;
uniform vec4 _WeatherColor;

vec3 bakedLight(vec3 n)
{
    // Walls take the light of the ground before them, and the less of it the higher they are.
    vec2 at = (place.xz + n.xz * 0.7) / 96.0 + 0.5;
    vec3 light = texture(_MainLightmap, at).rgb;
#ifdef Q_LIGHTMAP_TURN
    light = mix(light, texture(_SubLightmap, at).rgb, _LightmapTurnWeight);
#endif
    light *= 1.25;
    float own = max(n.y, 0.0) * (1.0 - smoothstep(1.7, 2.2, place.y));
    return mix(mix(vec3(1.0), light, 0.55 * (1.0 - smoothstep(1.0, 6.0, place.y))), light, own);
}

float figureShadow()
{
    vec3 at = (_ShadowMatrixVP * vec4(place, 1.0)).xyz * 0.5 + 0.5;
    vec2 aside = abs(at.xy * 2.0 - 1.0);
    if (max(aside.x, aside.y) > 1.0) return 1.0;
    vec2 texel = 1.4 / vec2(textureSize(_ShadowMap, 0));
    float lit = 0.0;
    for (int x = -1; x <= 1; x++)
        for (int y = -1; y <= 1; y++)
            lit += step(at.z - 0.004, colorToDepth(texture(_ShadowMap, at.xy + vec2(x, y) * texel)));
    float dark = (1.0 - lit / 9.0) * texture(_ShadowFalloffMap, vec2(max(aside.x, aside.y), 0.5)).r;
    return 1.0 - dark;
}

void main()
{
    vec3 n = normalize(normal);
    vec3 light = lightOn(place, normal) * bakedLight(n);
#ifdef Q_SHADOW
    // Only the sun is kept off: shadows stay cool.
    light *= mix(vec3(0.5, 0.56, 0.68), vec3(1.0), figureShadow());
#endif
#ifdef Q_WEATHER
    light *= _WeatherColor.rgb;
#endif
    vec3 color = tint.rgb * light;
#ifdef Q_LIGHTMAP_TURN
    vec2 range = mix(_MainFogDistance.xy, _SubFogDistance.xy, _LightmapTurnWeight);
    float far = (distance(place, CameraPosition.xyz) - range.x) / max(range.y - range.x, 0.001);
    Pixel = vec4(mix(color, mix(_MainFogColor.rgb, _SubFogColor.rgb, _LightmapTurnWeight), clamp(far, 0.0, 1.0)), 1.0);
#else
    Pixel = vec4(inFog(color, place), 1.0);
#endif
}
