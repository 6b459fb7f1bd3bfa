// Transparent colour without light: smoke, marks on the ground, pictures in the scene.
// In an interface, it can be clipped to a rectangle in world coordinates.
queue 3000
tag RenderType Sprite
property _MainTex texture white
property _Color color 1 1 1 1
property _MinX float -1e9
property _MinY float -1e9
property _MaxX float 1e9
property _MaxY float 1e9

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
    if (isOutside(place.xy, vec2(_MinX, _MinY), vec2(_MaxX, _MaxY))) discard;
    vec4 color = texture(_MainTex, uv) * tint;
    Pixel = vec4(inFog(color.rgb, place), color.a);
}
