// The screen's edges when the hero is hit or close to falling; the mesh fades inwards by its colours.
queue 4000
property _BlendTex texture white
property _Intensity float 1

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
    uv = Uv;
    tint = VertexColor;
    // Uv is the place on the screen; the mesh itself lies on the camera, before its near plane.
    gl_Position = vec4(Uv * 2.0 - 1.0, 0.0, 1.0);
}

[fragment]
void main()
{
    vec4 color = texture(_BlendTex, uv);
    // Squared, so that the interface near the edges stays readable.
    Pixel = vec4(color.rgb, color.a * tint.a * tint.a * clamp(_Intensity, 0.0, 1.0) * 0.8);
}
