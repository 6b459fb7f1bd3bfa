// Draws the picture out from a point. Passes: the blurred picture; then its mix over the sharp one, stronger farther out.
property _MainTex texture white
property _CenterPos vector 0.5 0.5 0 0
property _Amount float 1

[common]
varying vec2 uv;
#ifdef VERTEX
void main()
{
    uv = Position.xy * 0.5 + 0.5;
    gl_Position = vec4(Position.xy, 0.0, 1.0);
}
#endif

[pass]
depth always
write off
cull off
[vertex]
[fragment]
void main()
{
    vec2 way = (uv - _CenterPos.xy) * _Amount * 0.02;
    vec4 sum = vec4(0.0);
    for (int i = 0; i < 12; i++) sum += texture(_MainTex, uv - way * float(i));
    Pixel = sum / 12.0;
}

[pass]
blend alpha
depth always
write off
cull off
[vertex]
[fragment]
void main() { Pixel = vec4(texture(_MainTex, uv).rgb, clamp(_Amount * length(uv - _CenterPos.xy) * 4.0, 0.0, 1.0)); }
