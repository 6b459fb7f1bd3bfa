// Three passes: the picture made smaller, softened downwards, softened sideways.
property _MainTex texture white
property _Parameter vector 1 -1 0 0
property _Intensity float 1

[common]
varying vec2 uv;
#ifdef VERTEX
void main()
{
    uv = Position.xy * 0.5 + 0.5;
    gl_Position = vec4(Position.xy, 0.0, 1.0);
}
#else
vec4 soften(vec2 way)
{
    vec2 texel = way * abs(_Parameter.x) / vec2(textureSize(_MainTex, 0));
    vec4 sum = texture(_MainTex, uv) * 0.28;
    for (int i = 1; i <= 3; i++)
        sum += (texture(_MainTex, uv + texel * float(i)) + texture(_MainTex, uv - texel * float(i))) * (0.22 - 0.05 * float(i));
    return sum;
}
#endif

[pass]
depth always
write off
cull off
[vertex]
[fragment]
void main() { Pixel = vec4(texture(_MainTex, uv).rgb * _Intensity, 1.0); }

[pass]
depth always
write off
cull off
[vertex]
[fragment]
void main() { Pixel = soften(vec2(0.0, 1.0)); }

[pass]
depth always
write off
cull off
[vertex]
[fragment]
void main() { Pixel = soften(vec2(1.0, 0.0)); }
