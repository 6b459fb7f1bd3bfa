// Water seen from above: the sky on its waves, glints of the sun, and the darker depth where one looks straight in.
queue 2600
tag RenderType Transparent
property _Color color 0.26 0.46 0.52 1

[common]
varying vec3 place;

[pass]
blend alpha
write off
[vertex]
void main()
{
    place = worldPosition();
    gl_Position = toScreen(place);
}

[fragment]
void main()
{
    vec2 at = place.xz;
    float t = Time.x;
    // Three trains of waves that never meet the same way twice.
    vec2 slope = vec2(cos(at.x * 3.1 + at.y * 1.3 + t * 0.9), cos(at.y * 4.2 - at.x * 0.8 + t * 1.1)) * 0.05
        + vec2(cos(at.x * 7.1 - at.y * 4.7 - t * 1.6), cos(at.y * 8.9 + at.x * 2.9 - t * 1.4)) * 0.035
        + vec2(cos(at.x * 0.7 + t * 0.4), cos(at.y * 0.6 - t * 0.35)) * 0.03;
    vec3 normal = normalize(vec3(slope.x, 1.0, slope.y));
    vec3 sight = normalize(place - CameraPosition.xyz);
    vec3 mirrored = reflect(sight, normal);
    float steep = max(dot(-sight, normal), 0.0);
    float sun = max(dot(mirrored, -SunDirection.xyz), 0.0);
    vec3 sky = mix(SkyHorizon.rgb, SkyTop.rgb, smoothstep(0.0, 0.7, mirrored.y));
    vec3 deep = _Color.rgb * (SkyLight.rgb + SunColor.rgb * 0.6);
    vec3 color = mix(sky, deep, smoothstep(0.1, 0.85, steep));
    // Light and dark flakes, as painters do it.
    float flake = slope.x * 9.0 + slope.y * 7.0;
    color *= 1.0 + 0.1 * smoothstep(0.2, 0.8, flake) - 0.08 * smoothstep(0.2, 0.8, -flake);
    color += SunColor.rgb * (pow(sun, 220.0) * 0.9 + smoothstep(0.88, 1.0, flake) * 0.12);
    Pixel = vec4(inFog(color, place), 0.94);
}
