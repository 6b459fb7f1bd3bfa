// A picture that burns away by a mask, its dark parts first, with a glowing edge. For the interface and for meshes.
queue 3000
tag RenderType Transparent
property _Color color 1 1 1 1
property _MaskTex texture white
property _Cutout float 0

[common]
varying vec2 uv;
varying vec4 tint;
#ifndef CANVAS
uniform sampler2D _MainTex;
#endif

[pass]
blend alpha
depth always
write off
cull off
[vertex]
void main()
{
    uv = Uv;
    tint = VertexColor * _Color;
#ifdef CANVAS
    placeCanvas();
#else
    gl_Position = toScreen(worldPosition());
#endif
}

[fragment]
void main()
{
    const float edge = 0.12;
    vec4 color = texture(_MainTex, uv) * tint;
#ifdef CANVAS
    // The interface's picture comes from a camera and covers everything, whatever its alpha is.
    color.a = tint.a;
#endif
    float rest = texture(_MaskTex, uv * vec2(3.5, 2.0)).r + edge - _Cutout * (1.0 + edge);
    if (rest < 0.0) discard;
    Pixel = vec4(mix(vec3(1.0, 0.72, 0.36), color.rgb, smoothstep(0.0, edge, rest)), color.a);
}
