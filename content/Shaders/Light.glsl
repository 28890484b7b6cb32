// The light of the town: a sun with soft shadows, a sky that crowded places see less of, and the colours that
// neighbours throw at each other, read from two blurred pictures of the town from above.

#ifdef FRAGMENT
#ifdef PASS_COLOR

uniform sampler2D shadowMap;
uniform sampler2D nearMap;
uniform sampler2D wideMap;
uniform sampler2D cornerMap;
uniform mat4 sunViewProjection;
uniform vec4 shadowScale;       // uv per metre in x and y, depth in metres, bias as depth
uniform vec4 aboveArea;         // corner in x and z, 1 / size
uniform vec3 toSun;
uniform vec3 sunLight;
uniform vec3 skyLight;
uniform vec3 bounceLight;
uniform float windows;
uniform vec2 pictureSize;

#ifdef DEVELOPED
#include "Tone.glsl"
#endif

// How the depth in the shadow map changes along the surface itself. Without it a wide search on slanted ground finds
// the ground and takes it for something that throws a shadow.
vec2 depthSlope(vec3 direction)
{
    vec3 n = mat3(sunViewProjection) * direction;
    float facing = min(n.z * shadowScale.z, -0.35);
    return clamp(-n.xy / (shadowScale.xy * shadowScale.xy * shadowScale.z * facing), -3.0 / shadowScale.xy / shadowScale.z, 3.0 / shadowScale.xy / shadowScale.z);
}

// 0 in the shade, 1 in the sun. The edge is soft by the distance to what throws the shadow.
float sunReaches(vec3 at, vec3 direction)
{
    vec4 place = sunViewProjection * vec4(at + direction * 0.16, 1.0);
    vec3 s = place.xyz * 0.5 + 0.5;
    if (s.x < 0.0 || s.y < 0.0 || s.x > 1.0 || s.y > 1.0) return 1.0;
    float turn = 6.2831 * grain(gl_FragCoord.xy + 0.5);
    // The backdrop lies behind everything that the map holds.
    float depth = min(s.z, 1.0) - shadowScale.w;
    vec2 slope = s.z > 1.0 ? vec2(0.0) : depthSlope(direction);
    float radius = 0.35;
#if SHADOW_SEARCHES > 0
    float gap = 0.0, found = 0.0;
    for (int i = 0; i < SHADOW_SEARCHES; i++)
    {
        vec2 offset = disk(i, SHADOW_SEARCHES, turn) * 2.6 * shadowScale.xy;
        float d = depth + dot(offset, slope) - texture(shadowMap, s.xy + offset).r;
        float nearer = step(0.0, d);
        gap += d * nearer;
        found += nearer;
    }
    // Thin things such as lamps slip through the search; close to the line they are still found.
    radius = found < 0.5 ? 0.12 : clamp((gap / found + max(s.z - 1.0, 0.0)) * shadowScale.z * 0.075, 0.1, 2.6);
#endif
    float light = 0.0;
    for (int i = 0; i < SHADOW_TAPS; i++)
    {
        vec2 offset = disk(i, SHADOW_TAPS, turn) * radius * shadowScale.xy;
        light += step(depth + dot(offset, slope), texture(shadowMap, s.xy + offset).r);
    }
    return light / float(SHADOW_TAPS);
}

float corners()
{
#ifdef HAS_CORNERS
    return texture(cornerMap, gl_FragCoord.xy / pictureSize).r;
#else
    return 1.0;
#endif
}

struct Surroundings
{
    float sun;
    float open;         // share of the sky that is seen
    float corner;
    vec3 neighbours;    // colour thrown back by what stands near
};

Surroundings look(vec3 at, vec3 n)
{
    Surroundings s;
    vec2 uv = (at.xz - aboveArea.xy) * aboveArea.z;
    vec4 near = texture(nearMap, uv + n.xz * 2.2 * aboveArea.z);
    vec4 wide = texture(wideMap, uv + n.xz * 3.0 * aboveArea.z);
    float height = max(at.y, 0.0);
    s.open = 1.0 / (1.0 + 0.11 * max(near.a - height - 0.4, 0.0) + 0.12 * max(wide.a - height, 0.0));
    s.neighbours = near.rgb;
    s.sun = sunReaches(at, n);
    s.corner = corners();
    return s;
}

vec3 softLight(Surroundings s, vec3 n)
{
    vec3 sky = skyLight * (0.62 + 0.38 * n.y) * s.open;
    vec3 bounce = bounceLight * s.neighbours * (0.55 - 0.45 * n.y) * (0.35 + 0.65 * s.open);
    return (sky + bounce) * mix(1.0, s.corner, 0.92);
}

vec3 lit(Material m)
{
    vec3 n = m.normal;
    vec3 eye = normalize(cameraPosition - worldPosition);
    Surroundings s = look(worldPosition, n);
    float facing = dot(n, toSun);
    vec3 light = sunLight * max((facing + m.wrap) / (1.0 + m.wrap), 0.0) * s.sun + softLight(s, n);
    light += sunLight * vec3(0.55, 0.7, 0.2) * 0.16 * m.through * s.sun * max(0.35 - facing, 0.0);
    vec3 c = m.albedo * light;
    float rim = pow(clamp(1.0 - dot(n, eye), 0.0, 1.0), 4.0);
    float spot = max(dot(n, normalize(eye + toSun)), 0.0);
    c += mix(m.albedo * rim * skyLight * 0.22, rim * skyLight * 0.35 + sunLight * pow(spot, 60.0) * s.sun * 0.45, m.sheen);
    return c + m.glow;
}

void finish(vec3 light)
{
#ifdef DEVELOPED
    result = vec4(develop(light), 1.0);
#else
    result = vec4(light, 1.0);
#endif
}

#endif
#endif
