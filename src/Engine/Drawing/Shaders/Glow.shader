// Adds light to what lies behind it: sparks, flames, magic.
queue 3000
tag RenderType Transparent
property _MainTex texture white
property _Color color 1 1 1 1

[common]
varying vec2 uv;
varying vec4 tint;

[pass]
blend add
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
void main()
{
    Pixel = texture(_MainTex, uv) * tint;
}
