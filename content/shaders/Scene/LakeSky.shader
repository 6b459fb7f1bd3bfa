// The sky on still water, drawn first: mirrored objects are then drawn over it, upside down.
queue 1000
tag RenderType Opaque

[common]
varying vec3 place;

[pass]
depth always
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
    vec3 sight = place - CameraPosition.xyz;
    float calm = 1.0 / (1.0 + length(sight) * 0.05);
    // Two slow trains of waves; far away they are too small to be seen.
    float across = sin(place.x * 1.7 + place.z * 0.6 + Time.x * 0.5) + 0.6 * sin(place.x * 4.1 - place.z * 2.3 - Time.x * 0.9);
    float along = sin(place.z * 2.9 + place.x * 0.4 + Time.x * 0.7) + 0.6 * sin(place.z * 7.3 + place.x * 1.9 - Time.x * 1.1);
    vec3 way = reflect(normalize(sight), normalize(vec3(across * 0.012, 1.0, along * 0.05 * calm)));
    way.y = abs(way.y);
    float sun = max(dot(way, -SunDirection.xyz), 0.0);
    vec3 color = mix(SkyHorizon.rgb, SkyTop.rgb, smoothstep(0.0, 0.7, way.y));
    Pixel = vec4(color + SunColor.rgb * (pow(sun, 300.0) * 0.7 + pow(sun, 12.0) * 0.12), 1.0);
}
