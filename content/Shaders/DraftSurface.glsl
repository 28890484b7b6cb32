// The surfaces that a draft of a moving camera stores for each pixel, so that "DraftLight.shader" lights only those that are seen.
// Both vectors can be interpolated, which leaves nothing to compute for a fragment.

#include "SurfaceKinds.glsl"

const float STORED_REACH = 8.0;         // metres of distance to water and lawn that are stored
const float NO_LAWN = 90.0;             // on a land without a lawn the distance to it is larger,
const int NO_LAWN_KINDS = 128;          // and the surface id is raised by this

// Eight bits store an albedo best as its square root.
vec4 storedColor(int kind, vec3 root, vec2 details) { return vec4(root, float(kind + (details.y > NO_LAWN ? NO_LAWN_KINDS : 0)) / 255.0); }

// The normal is projected so that only one pointing straight down, which no camera sees, has no unique place.
vec4 storedShape(vec3 normal, vec2 details)
{
    return vec4(normal.xz * inversesqrt(8.0 * max(1.0 + normal.y, 1e-3)), details / (2.0 * STORED_REACH)) + 0.5;
}

void readSurface(vec4 color, vec4 shape, out int kind, out vec3 albedo, out vec3 normal, out vec2 details)
{
    kind = int(color.a * 255.0 + 0.5);
    albedo = color.rgb * color.rgb;
    vec2 p = shape.xy * 4.0 - 2.0;
    float square = dot(p, p);
    normal = vec3(p * sqrt(max(1.0 - 0.25 * square, 0.0)), 1.0 - 0.5 * square).xzy;
    details = (shape.zw - 0.5) * (2.0 * STORED_REACH);
    if (kind < NO_LAWN_KINDS) return;
    kind -= NO_LAWN_KINDS;
    details.y = NO_LAWN;
}

#if defined(FRAGMENT) && defined(PASS_SURFACE)

layout(location = 1) out vec4 resultShape;

#endif
