// Interface pictures and texts that are unavailable at present: without colour, a little dimmer.
queue 3000

[pass]
blend alpha
write off
depth always
cull off
[vertex]
void main() { placeCanvas(); }

[fragment]
void main()
{
    vec4 color = canvasColor();
    Pixel = vec4(vec3(dot(color.rgb, vec3(0.3, 0.59, 0.11)) * 0.85), color.a);
}
