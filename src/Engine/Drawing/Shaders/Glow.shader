// Light of its own: sparks, flames, magic. It also covers a little, or a bright ground would wash its colour out.
queue 3000
tag RenderType Transparent
property _MainTex texture white
property _Color color 1 1 1 1

[common]
varying vec2 uv;
varying vec4 tint;

[pass]
blend premultiplied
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
    vec4 color = texture(_MainTex, uv) * tint;
    Pixel = vec4(color.rgb * color.a, color.a * 0.6);
}
