// A camera's picture on a transparent ground, in the interface. Its colours are premultiplied by alpha, so glow stays bright.
queue 3000

[pass]
blend premultiplied
write off
depth always
cull off
[vertex]
void main() { placeCanvas(); }

[fragment]
void main()
{
    Pixel = canvasColor();
    Pixel.rgb *= canvasTint.a;
}
