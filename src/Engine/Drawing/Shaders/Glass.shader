// A transparent surface in sun and fog. Its far side is drawn first, then the near one.
queue 3000
tag RenderType Transparent
property _MainTex texture white
property _Color color 1 1 1 0.5

[common]
varying vec3 place;
varying vec3 normal;
varying vec2 uv;
varying vec4 tint;

#ifdef VERTEX
void main()
{
    place = worldPosition();
    normal = worldNormal();
    uv = inArea(Uv, _MainTexArea);
    tint = VertexColor * _Color;
    gl_Position = toScreen(place);
}
#else
void main()
{
    vec4 color = texture(_MainTex, uv) * tint;
    Pixel = vec4(inFog(color.rgb * lightOn(place, gl_FrontFacing ? normal : -normal), place), color.a);
}
#endif

[pass]
blend alpha
write off
cull front
[vertex]
[fragment]

[pass]
blend alpha
write off
[vertex]
[fragment]
