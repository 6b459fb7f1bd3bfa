// Blends two light maps, such as day and night.
property _MainTex texture white
property _SubLightmap texture white
property _LightmapTurnWeight float 0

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
void main() { Pixel = mix(texture(_MainTex, uv), texture(_SubLightmap, uv), _LightmapTurnWeight); }
