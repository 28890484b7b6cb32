// How much of the half space above a point is closed off by what lies within a few metres: 1 in the open.

#include "Picture.glsl"
#include "Common.glsl"

#ifdef FRAGMENT

uniform sampler2D distances;
uniform vec2 pictureSize;
uniform float viewScale;        // 1 / tan of half the vertical angle

const float REACH = 2.6;

vec3 seen(vec2 at)
{
    float z = texture(distances, at).r;
    return vec3((at * 2.0 - 1.0) * vec2(pictureSize.x / pictureSize.y, 1.0) * z / viewScale, z);
}

void main()
{
    vec2 pixel = 1.0 / pictureSize;
    vec3 p = seen(uv);
    vec3 right = seen(uv + vec2(pixel.x, 0)) - p, left = p - seen(uv - vec2(pixel.x, 0));
    vec3 up = seen(uv + vec2(0, pixel.y)) - p, down = p - seen(uv - vec2(0, pixel.y));
    vec3 n = normalize(cross(abs(up.z) < abs(down.z) ? up : down, abs(right.z) < abs(left.z) ? right : left));
    if (n.z > 0.0) n = -n;
    float turn = 6.2831 * grain(gl_FragCoord.xy);
    vec2 reach = vec2(REACH * viewScale / p.z) * vec2(pictureSize.y / pictureSize.x, 1.0) * 0.5;
    float closed = 0.0;
    for (int i = 0; i < CORNER_TAPS; i++)
    {
        vec2 at = uv + disk(i, CORNER_TAPS, turn) * reach;
        if (at.x < 0.0 || at.y < 0.0 || at.x > 1.0 || at.y > 1.0) continue;
        vec3 to = seen(at) - p;
        float far = dot(to, to);
        float fade = max(1.0 - far / (REACH * REACH * 1.4), 0.0);
        closed += fade * fade * max(dot(to, n) - 0.012 * sqrt(far) - 0.02, 0.0) / (sqrt(far) + 0.05);
    }
    result = vec4(clamp(1.0 - closed * 3.1 / float(CORNER_TAPS), 0.0, 1.0), p.z * 0.001, 0.0, 1.0);
}

#endif
