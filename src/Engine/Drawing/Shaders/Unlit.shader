// See-through colour without light: smoke, marks on the ground, pictures in the scene.
queue 3000
tag RenderType Transparent
property _MainTex texture white
property _Color color 1 1 1 1

[common]
varying vec3 place;
varying vec2 uv;
varying vec4 tint;

[pass]
blend alpha
write off
cull off
[vertex]
void main()
{
    place = worldPosition();
    uv = inArea(Uv, _MainTexArea);
    tint = VertexColor * _Color;
    gl_Position = toScreen(place);
}

[fragment]
void main()
{
    vec4 color = texture(_MainTex, uv) * tint;
    Pixel = vec4(inFog(color.rgb, place), color.a);
}
