// Replaces shaders with errors: the bare shape in a striking colour.
tag RenderType Opaque Transparent

[pass]
[vertex]
void main()
{
#ifdef CANVAS
    placeCanvas();
#else
    gl_Position = toScreen(worldPosition());
#endif
}

[fragment]
void main()
{
#ifdef CANVAS
    Pixel = canvasColor();
#else
    Pixel = vec4(0.9, 0.2, 0.7, 1.0);
#endif
}
