// Shared by all shaders. Matrices take column vectors: ViewProjection * vec4(place, 1.0).
layout(std140) uniform View
{
    mat4 ViewProjection;
    mat4 ViewMatrix;
    mat4 ProjectionMatrix;
    vec4 CameraPosition;
    vec4 CameraForward;     // w: 1 when orthographic
    vec4 TargetSize;        // pixels, and one by them
    vec4 Time;              // scaled and unscaled seconds, from 0 again after 17 hours
    vec4 SunDirection;      // the way the light falls
    vec4 SunColor;
    vec4 SkyLight;          // what comes from above and from below without any sun
    vec4 GroundLight;
    vec4 FogColor;          // w: 1 with fog
    vec4 FogRange;          // where it begins and where it hides all
    vec4 SkyTop;
    vec4 SkyHorizon;
};

// Passed from the vertex stage to the fragment stage.
#ifdef VERTEX
#define varying out
#else
#define varying in
#endif

// Light of sun, sky and ground on a surface.
vec3 daylightOn(vec3 normal)
{
    vec3 around = mix(GroundLight.rgb, SkyLight.rgb, normal.y * 0.5 + 0.5);
    return around + SunColor.rgb * max(dot(normal, -SunDirection.xyz), 0.0);
}

#ifdef VERTEX

layout(location = 0) in vec3 Position;
layout(location = 1) in vec3 Normal;
layout(location = 2) in vec2 Uv;
layout(location = 3) in vec4 VertexColor;
layout(location = 8) in vec2 LightUv;

#ifdef SKINNED
layout(location = 4) in uvec4 Bones;
layout(location = 5) in vec4 Weights;
uniform samplerBuffer BoneRows;
uniform int FirstBone;

vec3 byBone(vec4 point, uint bone)
{
    int row = (FirstBone + int(bone)) * 3;
    return vec3(dot(point, texelFetch(BoneRows, row)), dot(point, texelFetch(BoneRows, row + 1)),
        dot(point, texelFetch(BoneRows, row + 2)));
}

vec3 toWorld(vec4 point)
{
#ifdef RIGID
    return byBone(point, Bones.x);
#else
    return byBone(point, Bones.x) * Weights.x + byBone(point, Bones.y) * Weights.y
        + byBone(point, Bones.z) * Weights.z + byBone(point, Bones.w) * Weights.w;
#endif
}
#else
uniform mat4 World;

vec3 toWorld(vec4 point) { return (World * point).xyz; }
#endif

vec3 worldPosition() { return toWorld(vec4(Position, 1.0)); }

vec3 worldNormal()
{
    vec3 normal = toWorld(vec4(Normal, 0.0));
    return dot(normal, normal) > 0.0 ? normalize(normal) : normal;
}

vec4 toScreen(vec3 place) { return ViewProjection * vec4(place, 1.0); }

vec2 inArea(vec2 uv, vec4 area) { return uv * area.xy + area.zw; }

#else

out vec4 Pixel;

// Daylight for the fragment stage. A mesh without normals uses those of its facets.
vec3 lightOn(vec3 place, vec3 normal)
{
    if (dot(normal, normal) < 0.01)
    {
        // Turned towards the camera, since some drivers count rows in the wrong direction after a change of the target.
        vec3 sight = CameraForward.w > 0.5 ? CameraForward.xyz : place - CameraPosition.xyz;
        vec3 facet = cross(dFdy(place), dFdx(place));
        normal = faceforward(facet, sight, facet);
    }
    return daylightOn(normalize(normal));
}

bool isOutside(vec2 place, vec2 low, vec2 high) { return any(lessThan(place, low)) || any(greaterThan(place, high)); }

vec3 inFog(vec3 color, vec3 place)
{
    float far = (distance(place, CameraPosition.xyz) - FogRange.x) / max(FogRange.y - FogRange.x, 0.001);
    return mix(color, FogColor.rgb, clamp(far, 0.0, 1.0) * FogColor.a);
}

#endif

#ifdef CANVAS
// Interface quads: images, and glyphs whose texture holds the shape in red and the outline in green.
#ifdef VERTEX
layout(location = 6) in vec4 OutlineColor;
layout(location = 7) in float Kind;
out vec2 canvasUv;
out vec4 canvasTint;
out vec4 canvasOutline;
flat out float canvasKind;

void placeCanvas()
{
    canvasUv = Uv;
    canvasTint = VertexColor;
    canvasOutline = OutlineColor;
    canvasKind = Kind;
    gl_Position = toScreen(Position);
}
#else
in vec2 canvasUv;
in vec4 canvasTint;
in vec4 canvasOutline;
flat in float canvasKind;
uniform float MaskEdge;    // above 0 only the shape counts, and what is fainter leaves no mark

vec4 canvasColor()
{
    vec4 texel = texture(_MainTex, canvasUv);
    if (canvasKind < 0.5)
    {
        if (texel.a < MaskEdge) discard;
        return MaskEdge > 0.0 ? texel : texel * canvasTint;
    }
    // The outline is under the shape, and both fade together.
    float outline = texel.g * canvasOutline.a;
    float shape = texel.r;
    float alpha = shape + outline * (1.0 - shape);
    if (alpha < MaskEdge) discard;
    vec3 color = mix(canvasOutline.rgb * outline, canvasTint.rgb, shape) / max(mix(outline, 1.0, shape), 0.001);
    return vec4(color, MaskEdge > 0.0 ? alpha : alpha * canvasTint.a);
}
#endif
#endif
