// Blends two light maps, such as day and night.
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
uniform sampler2D _SubLightmap;
uniform float _LightmapTurnWeight;

void main() { Pixel = mix(texture(_MainTex, uv), texture(_SubLightmap, uv), _LightmapTurnWeight); }
