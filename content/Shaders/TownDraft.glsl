// The town's surfaces in drafts: flat colours and one shadow tap, without branches.

#include "SurfaceKinds.glsl"
#include "Grass.glsl"

#ifdef FRAGMENT

vec3 draftColor(int kind, vec3 albedo, vec2 details)
{
    float depth = -details.x;
    vec3 water = mix(vec3(0.80, 0.74, 0.52), albedo * mix(vec3(1.25), vec3(0.40, 0.58, 0.66), smoothstep(0.0, 6.0, depth)),
        smoothstep(-1.3, 1.6, depth)) * 0.88 + 0.035;
    albedo = kind == GRASS ? meadow(albedo, details.x, details.y) : albedo;
    albedo = kind == WATER ? water : albedo;
    albedo = kind == FALL ? vec3(0.66, 0.82, 0.86) : albedo;
    return kind == GLASS ? albedo * 0.5 : albedo;
}

#ifdef PASS_COLOR

vec3 shadeDraft(int kind, vec3 albedo, vec2 details)
{
    float isFoliage = float(kind == LEAVES || kind == BLADE);
    vec3 emission = kind == GLOW ? albedo * (1.5 * details.x + 2.0 * windows) : vec3(0.0);
    float isWindowLit = step(mix(0.5, -0.1, windows), details.x) * mix(0.5, 1.0, windows);
    emission = kind == GLASS ? mix(skyLight * vec3(0.15, 0.17, 0.155), vec3(1.70, 0.92, 0.32), isWindowLit) : emission;
    Lighting l = sampleLighting(worldPosition, worldNormal);
    l.sun = kind == WATER ? mix(0.45, 1.0, l.sun) : l.sun;
    return shade(Material(albedo, worldNormal, 0.32 * isFoliage, isFoliage, 0.0, emission), l);
}

#endif
#endif
