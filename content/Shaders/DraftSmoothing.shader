// Softens the low-resolution draft of a moving camera before it is enlarged, so that edges show no steps. Single bright or dark
// pixels, such as gaps between roof tiles, would flicker and are dropped.

#include "Fullscreen.glsl"

#ifdef FRAGMENT

uniform sampler2D source;
uniform vec2 targetSize;        // of the drawn region

void main()
{
    ivec2 pixel = ivec2(gl_FragCoord.xy), last = ivec2(targetSize) - 1;
    vec3 centre = texelFetch(source, pixel, 0).rgb;
    vec3 left = texelFetch(source, ivec2(max(pixel.x - 1, 0), pixel.y), 0).rgb;
    vec3 right = texelFetch(source, ivec2(min(pixel.x + 1, last.x), pixel.y), 0).rgb;
    vec3 below = texelFetch(source, ivec2(pixel.x, max(pixel.y - 1, 0)), 0).rgb;
    vec3 above = texelFetch(source, ivec2(pixel.x, min(pixel.y + 1, last.y)), 0).rgb;
    vec3 darkest = min(min(left, right), min(below, above)), brightest = max(max(left, right), max(below, above));
    float contrast = dot(brightest - darkest, vec3(0.3, 0.59, 0.11));
    vec3 mean = (left + right + below + above) * 0.25;
    result = vec4(mix(clamp(centre, darkest, brightest), mean, min(contrast * 2.5, 0.5)), 1.0);
}

#endif
