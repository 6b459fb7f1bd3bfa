// A solid surface of flat facets in sun and fog, with vertex colours, texture and tint.
tag RenderType Opaque
property _MainTex texture white
property _Color color 1 1 1 1

[common]
varying vec3 place;
flat varying vec3 normal;
varying vec2 uv;
flat varying vec4 tint;

[pass]
[vertex]
void main()
{
    place = worldPosition();
    normal = worldNormal();
    uv = inArea(Uv, _MainTexArea);
    tint = VertexColor * _Color;
    gl_Position = toScreen(place);
}

[fragment]
void main()
{
    vec4 color = texture(_MainTex, uv) * tint;
    Pixel = vec4(inFog(color.rgb * lightOn(place, normal), place), 1.0);
}
