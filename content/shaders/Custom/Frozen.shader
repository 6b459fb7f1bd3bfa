// A picture as it is, neither lit nor in fog: the last frame on the pieces of a changing screen.
queue 3000
tag RenderType Transparent
property _MainTex texture white
property _Color color 1 1 1 1

[common]
varying vec2 uv;
varying vec4 tint;

[pass]
blend alpha
depth always
write off
cull off
[vertex]
void main()
{
    uv = inArea(Uv, _MainTexArea);
    tint = VertexColor * _Color;
    gl_Position = toScreen(worldPosition());
}

[fragment]
void main() { Pixel = vec4(texture(_MainTex, uv).rgb, 1.0) * tint; }
