// Still water over what it mirrors: the steeper one looks into it, the more of its own colour shows.
queue 2600
tag RenderType Transparent
property _Color color 0.2 0.36 0.44 1

[common]
varying vec3 place;

[pass]
blend alpha
write off
cull off
[vertex]
void main()
{
    place = worldPosition();
    gl_Position = toScreen(place);
}

[fragment]
void main()
{
    vec3 sight = place - CameraPosition.xyz;
    float steep = clamp(-normalize(sight).y, 0.0, 1.0);
    // Long flat glints that come and go.
    float wave = sin(place.z * 3.1 + sin(place.x * 0.7 + Time.x * 0.3) * 1.6 + Time.x * 0.5)
        * sin(place.x * 0.9 + place.z * 0.35 - Time.x * 0.2);
    float glint = smoothstep(0.86, 1.0, wave) * 0.22 / (1.0 + length(sight) * 0.03);
    vec3 color = mix(_Color.rgb, SkyHorizon.rgb, glint * 2.0);
    Pixel = vec4(inFog(color, place), clamp(0.1 + steep * 1.5, 0.0, 0.72) + glint);
}
