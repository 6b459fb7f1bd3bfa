// Bright places shine over their edges. Passes: the glow added to the picture; what is bright, made smaller; then softened
// downwards and sideways, twice over for two kinds of blur.
// _Parameter: how far the blur reaches, -, from which brightness on, how strong.
property _MainTex texture white
property _Bloom texture black
property _Parameter vector 0.5 0 0.25 0.75

[common]
varying vec2 uv;
#ifdef VERTEX
void main()
{
    uv = Position.xy * 0.5 + 0.5;
    gl_Position = vec4(Position.xy, 0.0, 1.0);
}
#else
// Four looks in each direction, so close together that small lights don't become rows of dots.
vec4 soften(vec2 way)
{
    const float[] shares = float[](0.180, 0.151, 0.107, 0.062);
    vec2 texel = way * (_Parameter.x + 0.5) / vec2(textureSize(_MainTex, 0));
    vec4 soft = vec4(0.0);
    for (int i = 0; i < 4; i++)
    {
        vec2 aside = texel * (0.575 + 1.15 * float(i));
        soft += (texture(_MainTex, uv + aside) + texture(_MainTex, uv - aside)) * shares[i];
    }
    return soft;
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
    vec3 color = texelFetch(_MainTex, ivec2(uv * vec2(textureSize(_MainTex, 0))), 0).rgb;
    vec3 glow = clamp(texture(_Bloom, uv).rgb, 0.0, 1.0);
    Pixel = vec4(color + glow * (1.0 - color), 1.0);
}

[pass]
depth always
write off
cull off
[vertex]
[fragment]
void main()
{
    vec2 texel = 1.0 / vec2(textureSize(_MainTex, 0));
    vec3 color = vec3(0.0);
    for (int i = 0; i < 4; i++) color += texture(_MainTex, uv + texel * (vec2(i % 2, i / 2) * 2.0 - 1.0)).rgb * 0.25;
    // A threshold of a quarter stands for a brightness of three quarters, which the eye takes for bright.
    Pixel = vec4(max(color - (0.5 + _Parameter.z), 0.0) * _Parameter.w * 3.0, 1.0);
}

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

[pass]
depth always
write off
cull off
[vertex]
[fragment]
void main() { Pixel = soften(vec2(0.0, 1.6)); }

[pass]
depth always
write off
cull off
[vertex]
[fragment]
void main() { Pixel = soften(vec2(1.6, 0.0)); }
