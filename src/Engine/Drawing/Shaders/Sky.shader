// The scene's sky: a gradient from the horizon's colour to the top's, with a little sun.
[common]
varying vec2 at;

[pass]
depth always
write off
cull off
[vertex]
void main()
{
    at = Position.xy;
    gl_Position = vec4(Position.xy, 1.0, 1.0);
}

[fragment]
void main()
{
    // The direction from the camera through this pixel. The rows of the view matrix are the camera's axes.
    vec3 view = vec3(at.x / ProjectionMatrix[0][0], at.y / ProjectionMatrix[1][1], 1.0);
    vec3 way = CameraForward.w > 0.5 ? CameraForward.xyz : normalize(transpose(mat3(ViewMatrix)) * view);
    vec3 color = mix(SkyHorizon.rgb, SkyTop.rgb, smoothstep(0.0, 0.7, way.y));
    float sun = max(dot(way, -SunDirection.xyz), 0.0);
    Pixel = vec4(color + SunColor.rgb * (pow(sun, 400.0) * 0.8 + pow(sun, 12.0) * 0.12), 1.0);
}
