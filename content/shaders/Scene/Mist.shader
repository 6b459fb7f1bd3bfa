// A bank of mist: dense at its foot, torn at its top, always drifting. The texture coordinates run from 0 to 1 over the sheet.
queue 3000
tag RenderType Transparent
property _Color color 1 1 1 0.6

[common]
varying vec3 place;
varying vec2 uv;

[pass]
blend alpha
write off
cull off
[vertex]
void main()
{
    place = worldPosition();
    uv = Uv;
    gl_Position = toScreen(place);
}

[fragment]
float corner(vec2 at) { return fract(sin(dot(at, vec2(127.1, 311.7))) * 43758.5453); }

float noise(vec2 at)
{
    vec2 cell = floor(at), in_cell = smoothstep(0.0, 1.0, fract(at));
    return mix(mix(corner(cell), corner(cell + vec2(1, 0)), in_cell.x),
        mix(corner(cell + vec2(0, 1)), corner(cell + vec2(1, 1)), in_cell.x), in_cell.y);
}

void main()
{
    vec2 at = vec2(place.x * 0.09 + place.z, place.y * 0.35);
    float drift = noise(at + vec2(Time.x * 0.03, 0.0)) * 0.65 + noise(at * 2.3 - vec2(Time.x * 0.05, 0.0)) * 0.35;
    float height = uv.y;
    float dense = smoothstep(0.0, 0.12, height) * (1.0 - smoothstep(0.15, 1.0, height)) * smoothstep(0.15, 0.8, drift + 0.25 - height * 0.3);
    float sides = smoothstep(0.0, 0.2, uv.x) * smoothstep(1.0, 0.8, uv.x);
    Pixel = vec4(_Color.rgb, _Color.a * dense * sides);
}
