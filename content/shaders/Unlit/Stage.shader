// What a camera drew on clear ground, laid over the interface. Its colours carry their own cover already: light stays as bright.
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
