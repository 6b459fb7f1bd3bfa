// The sky over a map: from the horizon's colour up to the top's, with a little sun, and with stars at night. The mesh holds the whole
// map, so that no camera leaves it out; its texture coordinates are places on the screen. It is drawn behind all land and houses.
queue 2430
tag RenderType Sky
keyword Q_LIGHTMAP_TURN

[common]
varying vec2 at;
uniform float _LightmapTurnWeight;
uniform vec4 _SubFogColor;

[pass]
write off
cull off
[vertex]
void main()
{
    at = Uv * 2.0 - 1.0;
    // Far below the horizon there is land everywhere, and each of its pixels would test its depth for the sky.
    at.y = max(at.y, tan(asin(clamp(-CameraForward.y, 0.0, 1.0)) - 0.6) * ProjectionMatrix[1][1]);
    gl_Position = vec4(at, 1.0, 1.0);
}

[fragment]
vec3 night(vec3 way)
{
    vec3 color = mix(_SubFogColor.rgb * 1.15, _SubFogColor.rgb * vec3(0.2, 0.26, 0.42), smoothstep(0.0, 0.5, way.y));
    // One field in eight holds a star somewhere in it.
    vec2 place = way.xz / (0.35 + abs(way.y)) * 34.0, field = floor(place);
    vec2 spot = fract(sin(vec2(dot(field, vec2(127.1, 311.7)), dot(field, vec2(269.5, 183.3)))) * 43758.5453);
    float star = smoothstep(0.09, 0.0, distance(place - field, 0.2 + spot * 0.6)) * step(0.875, fract(spot.x * 7.31 + spot.y * 3.7));
    return color + star * smoothstep(0.05, 0.3, way.y);
}

void main()
{
    vec3 view = vec3(at.x / ProjectionMatrix[0][0], at.y / ProjectionMatrix[1][1], 1.0);
    vec3 way = normalize(transpose(mat3(ViewMatrix)) * view);
    float sun = max(dot(way, -SunDirection.xyz), 0.0);
    vec3 color = mix(SkyHorizon.rgb, SkyTop.rgb, smoothstep(0.0, 0.7, way.y)) + SunColor.rgb * (pow(sun, 400.0) * 0.8 + pow(sun, 12.0) * 0.12);
#ifdef Q_LIGHTMAP_TURN
    color = mix(color, night(way), _LightmapTurnWeight);
#endif
    Pixel = vec4(color, 1.0);
}
