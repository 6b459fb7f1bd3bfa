// How far the sun's light gets before it meets a figure.
tag RenderType Opaque Transparent

[common]
varying float depth;

[pass]
[vertex]
void main()
{
    gl_Position = toScreen(worldPosition());
    depth = gl_Position.z * 0.5 + 0.5;
}

[fragment]
void main() { Pixel = depthToColor(depth); }
