// Screen-space ambient occlusion: 1 in the open.

#include "Fullscreen.glsl"
#include "Common.glsl"

#ifdef FRAGMENT

uniform sampler2D linearDepth;
uniform vec2 targetSize;
uniform float viewScale;        // 1 / tan of half the vertical field of view

const float RADIUS = 2.6;

vec3 viewPosition(vec2 at)
{
    float z = textureLod(linearDepth, at, 0.0).r;
    return vec3((at * 2.0 - 1.0) * vec2(targetSize.x / targetSize.y, 1.0) * z / viewScale, z);
}

void main()
{
    vec2 pixel = 1.0 / targetSize;
    vec3 p = viewPosition(uv);
    vec3 right = viewPosition(uv + vec2(pixel.x, 0)) - p, left = p - viewPosition(uv - vec2(pixel.x, 0));
    vec3 up = viewPosition(uv + vec2(0, pixel.y)) - p, down = p - viewPosition(uv - vec2(0, pixel.y));
    vec3 n = normalize(cross(abs(up.z) < abs(down.z) ? up : down, abs(right.z) < abs(left.z) ? right : left));
    if (n.z > 0.0) n = -n;
    vec2 direction = spiralStart(gl_FragCoord.xy);
    vec2 radius = vec2(RADIUS * viewScale / p.z) * vec2(targetSize.y / targetSize.x, 1.0) * 0.5;
    float occlusion = 0.0;
    for (int i = 0; i < OCCLUSION_TAPS; i++)
    {
        vec2 at = uv + spiralTap(direction, i, OCCLUSION_TAPS) * radius;
        vec3 to = viewPosition(at) - p;
        float squared = dot(to, to);
        float falloff = max(1.0 - squared / (RADIUS * RADIUS * 1.4), 0.0);
        float tap = falloff * falloff * max(dot(to, n) - 0.012 * sqrt(squared) - 0.02, 0.0) / (sqrt(squared) + 0.05);
        occlusion += at == clamp(at, 0.0, 1.0) ? tap : 0.0;
    }
    result = vec4(clamp(1.0 - occlusion * 3.1 / float(OCCLUSION_TAPS), 0.0, 1.0), 0.0, 0.0, 1.0);
}

#endif
