// Draws the picture out from a point, more strongly farther out.
property _MainTex texture white
property _Amount float 15
property _Factor float 2
property _Center vector 0.5 0.5 0 0

[common]
varying vec2 uv;

[pass]
depth always
write off
cull off
[vertex]
void main()
{
    uv = Position.xy * 0.5 + 0.5;
    gl_Position = vec4(Position.xy, 0.0, 1.0);
}

[fragment]
void main()
{
    // Each step is halved, or thin lines fall apart into dots.
    vec2 way = (uv - _Center.xy) * _Factor * 0.002;
    vec4 sum = vec4(0.0);
    int count = int(clamp(_Amount, 1.0, 32.0)) * 2;
    for (int i = 0; i < count; i++) sum += texture(_MainTex, uv - way * float(i));
    Pixel = sum / float(count);
}
