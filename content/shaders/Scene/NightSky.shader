// The sky of a place where it grows dark: the day's goes over into night and stars. The mesh holds the whole place, so that no camera
// leaves it out; its texture places are those of the screen.
queue 1000
tag RenderType Sky

[common]
varying vec2 at;
uniform float _LightmapTurnWeight;
uniform vec4 _SubFogColor;

[pass]
blend alpha
depth always
write off
cull off
[vertex]
void main()
{
    at = Uv * 2.0 - 1.0;
    gl_Position = vec4(at, 1.0, 1.0);
}

[fragment]
void main()
{
    vec3 view = vec3(at.x / ProjectionMatrix[0][0], at.y / ProjectionMatrix[1][1], 1.0);
    vec3 way = normalize(transpose(mat3(ViewMatrix)) * view);
    vec3 color = mix(_SubFogColor.rgb * 1.15, _SubFogColor.rgb * vec3(0.2, 0.26, 0.42), smoothstep(0.0, 0.5, way.y));
    // One field in eight holds a star somewhere in it.
    vec2 place = way.xz / (0.35 + abs(way.y)) * 34.0, field = floor(place);
    vec2 spot = fract(sin(vec2(dot(field, vec2(127.1, 311.7)), dot(field, vec2(269.5, 183.3)))) * 43758.5453);
    float star = smoothstep(0.09, 0.0, distance(place - field, 0.2 + spot * 0.6)) * step(0.875, fract(spot.x * 7.31 + spot.y * 3.7));
    Pixel = vec4(color + star * smoothstep(0.05, 0.3, way.y), _LightmapTurnWeight);
}
