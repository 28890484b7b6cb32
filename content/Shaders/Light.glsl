// Lighting: a sun with soft shadows, sky light that is occluded in crowded places, and light bounced from neighbours. The
// last two come from blurred top-down maps of the town. DRAFT selects the cheap variant of the cached path.

#ifdef FRAGMENT

// Surface properties before lighting.
struct Material
{
    vec3 albedo;        // linear
    vec3 normal;
    float wrap;         // wrapped diffuse light, as on leaves
    float translucency;
    float sheen;        // bright rim and highlight, as on metal
    vec3 emission;
};

#ifdef PASS_COLOR

uniform sampler2D nearMap;      // colour, and height in alpha
uniform sampler2D wideMap;
uniform mat4 sunViewProjection;
uniform vec4 shadowScale;       // uv per metre in x and y, depth range in metres, bias in depth units
uniform vec4 aboveArea;         // corner in x and z, 1 / size
uniform vec3 toSun;
uniform vec3 sunLight;
uniform vec3 skyLight;
uniform vec3 bounceLight;
uniform float windows;
uniform vec2 targetSize;
uniform float firstRow;         // of the image, where the target holds only a band of it

vec2 imagePixel() { return gl_FragCoord.xy + vec2(0.0, firstRow); }

#ifdef TONE_MAPPED
#include "Tone.glsl"
#endif

#ifdef DRAFT

#include "DraftShadow.glsl"

float sunVisibility(vec3 at, vec3 normal)
{
    vec3 s = (sunViewProjection * vec4(at + normal * 0.22, 1.0)).xyz * 0.5 + 0.5;
    s.z -= shadowScale.w;
#ifdef MOVING_SHADOWS
    return min(softShadowTap(draftShadowMap, s), draftShadowTap(movingShadowMap, s));
#else
    return softShadowTap(draftShadowMap, s);
#endif
}

#else

uniform sampler2D shadowMap;

// The receiver plane's depth gradient in the shadow map. Without it, wide filters make sloped ground shadow itself.
vec2 depthSlope(vec3 normal)
{
    vec3 n = mat3(sunViewProjection) * normal;
    float facing = min(n.z * shadowScale.z, -0.35);
    vec2 limit = 3.0 / shadowScale.xy / shadowScale.z;
    return clamp(-n.xy / (shadowScale.xy * shadowScale.xy * shadowScale.z * facing), -limit, limit);
}

// 0 in shadow, 1 in the sun. The penumbra widens with the distance to the blocker.
float sunVisibility(vec3 at, vec3 normal)
{
    vec3 s = (sunViewProjection * vec4(at + normal * 0.16, 1.0)).xyz * 0.5 + 0.5;
    if (s.x < 0.0 || s.y < 0.0 || s.x > 1.0 || s.y > 1.0) return 1.0;
    vec2 start = spiralStart(imagePixel() + 0.5);
    // The backdrop lies behind the map's far plane.
    float depth = min(s.z, 1.0) - shadowScale.w;
    vec2 slope = s.z > 1.0 ? vec2(0.0) : depthSlope(normal);
    float radius = 0.35;
    vec2 direction = start;
#if SHADOW_SEARCHES > 0
    float gap = 0.0, blockers = 0.0;
    for (int i = 0; i < SHADOW_SEARCHES; i++)
    {
        vec2 offset = spiralTap(direction, i, SHADOW_SEARCHES) * 2.6 * shadowScale.xy;
        float d = depth + dot(offset, slope) - textureLod(shadowMap, s.xy + offset, 0.0).r;
        float isBlocker = step(0.0, d);
        gap += d * isBlocker;
        blockers += isBlocker;
    }
    // The blocker search misses thin objects such as lamps; a narrow filter still finds them.
    radius = blockers < 0.5 ? 0.12 : clamp((gap / blockers + max(s.z - 1.0, 0.0)) * shadowScale.z * 0.075, 0.1, 2.6);
    direction = start;
#endif
    float light = 0.0;
    for (int i = 0; i < SHADOW_TAPS; i++)
    {
        vec2 offset = spiralTap(direction, i, SHADOW_TAPS) * radius * shadowScale.xy;
        light += step(depth + dot(offset, slope), textureLod(shadowMap, s.xy + offset, 0.0).r);
    }
    return light / float(SHADOW_TAPS);
}

#endif

#ifdef HAS_OCCLUSION

uniform sampler2D occlusionMap;

float ambientOcclusion() { return textureLod(occlusionMap, imagePixel() / targetSize, 0.0).r; }

#else

float ambientOcclusion() { return 1.0; }

#endif

struct Lighting
{
    float sun;
    float sky;          // visible share of the sky
    float occlusion;
    vec3 bounce;        // colour of the neighbours
};

// The expensive part of every surface. Call it once and outside any branch: software drivers execute all branches.
Lighting sampleLighting(vec3 at, vec3 n)
{
    vec2 uv = (at.xz - aboveArea.xy) * aboveArea.z;
    vec4 near = textureLod(nearMap, uv + n.xz * 2.2 * aboveArea.z, 0.0);
    float wideHeight = textureLod(wideMap, uv + n.xz * 3.0 * aboveArea.z, 0.0).a;
    float height = max(at.y, 0.0);
    float sky = 1.0 / (1.0 + 0.11 * max(near.a - height - 0.4, 0.0) + 0.12 * max(wideHeight - height, 0.0));
    return Lighting(sunVisibility(at, n), sky, ambientOcclusion(), near.rgb);
}

vec3 ambientLight(Lighting l, vec3 n)
{
    vec3 sky = skyLight * (0.62 + 0.38 * n.y) * l.sky;
    vec3 bounce = bounceLight * l.bounce * (0.55 - 0.45 * n.y) * (0.35 + 0.65 * l.sky);
    return (sky + bounce) * mix(1.0, l.occlusion, 0.92);
}

vec3 shade(Material m, Lighting l)
{
    vec3 n = m.normal;
    float facing = dot(n, toSun);
    vec3 light = sunLight * max((facing + m.wrap) / (1.0 + m.wrap), 0.0) * l.sun + ambientLight(l, n);
    light += sunLight * vec3(0.55, 0.7, 0.2) * 0.16 * m.translucency * l.sun * max(0.35 - facing, 0.0);
    vec3 c = m.albedo * light + m.emission;
#ifndef DRAFT
    vec3 eye = normalize(cameraPosition - worldPosition);
    float rim = pow(clamp(1.0 - dot(n, eye), 0.0, 1.0), 4.0);
    float specular = pow(max(dot(n, normalize(eye + toSun)), 0.0), 60.0);
    c += mix(m.albedo * rim * skyLight * 0.22, rim * skyLight * 0.35 + sunLight * specular * l.sun * 0.45, m.sheen);
#endif
    return c;
}

// Writes linear light to the target.
void outputLight(vec3 light)
{
#if defined(DRAFT)
    result = vec4(toneMap(light) * vignetteAt(imagePixel() / targetSize), 1.0);
#elif defined(TONE_MAPPED)
    result = vec4(toneMap(light), 1.0);
#else
    result = vec4(light, 1.0);
#endif
}

#endif
#endif
