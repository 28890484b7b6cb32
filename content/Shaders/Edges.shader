// Smooths the steps of slanted edges with five reads: along the edge, never across it.

#include "Picture.glsl"

#ifdef FRAGMENT

uniform sampler2D picture;
uniform vec2 pictureSize;
uniform float vignette;

float level(vec3 c) { return dot(c, vec3(0.3, 0.59, 0.11)); }

void main()
{
    vec2 reach = 0.75 / pictureSize;
    vec4 middle = texture(picture, uv);
    vec4 a = texture(picture, uv + reach * vec2(-1, -1)), b = texture(picture, uv + reach * vec2(1, -1));
    vec4 c = texture(picture, uv + reach * vec2(-1, 1)), d = texture(picture, uv + reach * vec2(1, 1));
    float la = level(a.rgb), lb = level(b.rgb), lc = level(c.rgb), ld = level(d.rgb), lm = level(middle.rgb);
    float least = min(min(la, lb), min(lc, ld)), most = max(max(la, lb), max(lc, ld));
    float contrast = max(most, lm) - min(least, lm);
    vec4 all = (a + b + c + d) * 0.25;
    vec4 along = abs(la - ld) < abs(lb - lc) ? (a + d) * 0.5 : (b + c) * 0.5;
    vec4 color = mix(middle, mix(all, along, 0.5), smoothstep(0.04, 0.16, contrast) * 0.65);
    vec2 q = (uv - 0.5) * vec2(1.0, 0.9);
    color.rgb *= 1.0 - vignette * smoothstep(0.12, 0.62, dot(q, q) * 1.6);
    result = color;
}

#endif
