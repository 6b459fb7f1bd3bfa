// Fills the target with a picture. Image effects use its vertex stage, too.
property _MainTex texture white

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
void main() { Pixel = texture(_MainTex, uv); }
