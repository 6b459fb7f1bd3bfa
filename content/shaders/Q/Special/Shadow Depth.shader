// How far the sun's light gets before it meets a figure (red), and where it meets one (green). Both are inverted, since the map is
// cleared to white: so blurred edges hold a part of each, and their quotient is the depth.
tag RenderType Opaque Transparent
property _BurnMask texture white
property _BurnCutout float 0

[common]
varying float depth;
varying vec3 place;

[pass]
[vertex]
void main()
{
    place = worldPosition();
    gl_Position = toScreen(place);
    depth = gl_Position.z * 0.5 + 0.5;
}

[fragment]
void main()
{
    // What has burnt away, as the shaders of figures have it, throws no shadow.
    if (_BurnCutout > 0.0
        && texture(_BurnMask, place.xz * 0.35 + place.y * vec2(0.3, 0.45)).r - _BurnCutout * 1.1 + 0.05 < 0.0) discard;
    Pixel = vec4(1.0 - depth, 0.0, 0.0, 1.0);
}
