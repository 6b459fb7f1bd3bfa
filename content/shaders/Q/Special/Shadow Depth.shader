// How far the sun's light gets before it meets a figure (red), and where it meets one (green). Both are inverted, since the map is
// cleared to white: so blurred edges hold a part of each, and their quotient is the depth.
tag RenderType Opaque Transparent
property _BurnCutout float 0

[common]
varying float depth;

[pass]
[vertex]
void main()
{
    gl_Position = toScreen(worldPosition());
    depth = gl_Position.z * 0.5 + 0.5;
    // A figure that is half burnt throws no shadow any more. To leave out single pixels would slow down all shadows.
    if (_BurnCutout > 0.5) gl_Position = vec4(2.0, 2.0, 2.0, 1.0);
}

[fragment]
void main() { Pixel = vec4(1.0 - depth, 0.0, 0.0, 1.0); }
