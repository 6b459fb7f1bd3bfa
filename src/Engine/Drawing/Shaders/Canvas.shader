// The interface: images and text.
queue 3000

[pass]
blend alpha
write off
depth always
cull off
[vertex]
void main() { placeCanvas(); }

[fragment]
void main() { Pixel = canvasColor(); }
