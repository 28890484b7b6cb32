// Included by every world shader, whose stages end with outputVertex() and outputSurface(). The output
// depends on the pass: PASS_COLOR, PASS_SURFACE, PASS_DISTANCE, PASS_SHADOW or PASS_ABOVE; a custom pass gets the albedo. DRAFT
// is defined in addition for the cheap variants of the cached path.

#include "Common.glsl"

uniform mat4 viewProjection;
uniform vec3 cameraPosition;
uniform vec3 cameraForward;
uniform float time;
uniform float wind;         // 0 where the image is cached

#ifdef VERTEX

layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec4 color;
layout(location = 3) in vec2 uv0;
layout(location = 4) in vec2 uv1;
layout(location = 5) in vec2 uv2;
layout(location = 6) in vec2 uv3;
layout(location = 8) in vec4 placement0;
layout(location = 9) in vec4 placement1;
layout(location = 10) in vec4 placement2;
layout(location = 11) in vec4 placement3;
layout(location = 12) in vec4 tint;

mat4 placement() { return mat4(placement0, placement1, placement2, placement3); }

// The depth pre-pass and the colour pass must compute identical depths.
invariant gl_Position;

#endif

VARYING vec3 worldPosition;
VARYING vec3 worldNormal;
VARYING vec4 vertexColor;
VARYING vec2 surface;
VARYING vec2 details;
VARYING vec4 overlay;

#ifdef VERTEX

// Ends a vertex stage. The shift is a depth bias towards the camera, in metres, for layers that lie close together.
void outputVertex(vec3 world, vec3 direction, float shift)
{
    worldPosition = world;
    worldNormal = direction;
    vertexColor = color;
    surface = uv0;
    details = uv1;
    overlay = tint;
#if defined(PASS_SURFACE)
    gl_Position = viewProjection * vec4(world - cameraForward * shift, 1.0);
#elif defined(PASS_COLOR) || defined(PASS_DISTANCE)
    gl_Position = viewProjection * vec4(world + normalize(cameraPosition - world) * shift, 1.0);
#else
    gl_Position = viewProjection * vec4(world, 1.0);
#endif
}

#endif

#ifdef FRAGMENT

layout(location = 0) out vec4 result;

#endif

#include "Light.glsl"
#include "DraftSurface.glsl"

#ifdef FRAGMENT

vec3 tinted(vec3 albedo) { return mix(albedo, linear(overlay.rgb), overlay.a); }

// Ends a fragment stage.
void outputSurface(Material m)
{
    m.albedo = tinted(m.albedo);
#if defined(PASS_SURFACE)
    result = storedColor(MATTE, sqrt(m.albedo), vec2(0.0));
    resultShape = storedShape(m.normal, vec2(0.0));
#elif defined(PASS_DISTANCE)
    result = vec4(dot(worldPosition - cameraPosition, cameraForward), 0.0, 0.0, 1.0);
#elif defined(PASS_SHADOW)
    result = vec4(1.0);
#elif defined(PASS_ABOVE)
    result = vec4(m.albedo * (0.55 + 0.45 * max(m.normal.y, 0.0)), max(worldPosition.y, 0.0));
#elif defined(PASS_COLOR)
    outputLight(shade(m, sampleLighting(worldPosition, m.normal)));
#else
    result = vec4(m.albedo, 1.0);
#endif
}

#endif
