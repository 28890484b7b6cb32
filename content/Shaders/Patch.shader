// Carries an edit over into the cached image, which is the target. Only pixels whose draft changed clearly take the new draft; the
// others keep their full look, so the outline of the redrawn rectangle stays invisible. Alpha becomes 0 where pixels were replaced.

#include "Fullscreen.glsl"

#ifdef FRAGMENT

#include "EdgeSmoothing.glsl"

uniform sampler2D source;       // the new draft
uniform sampler2D oldDraft;
uniform vec2 targetSize;

vec3 changeAt(ivec2 pixel)
{
    pixel = clamp(pixel, ivec2(0), ivec2(targetSize) - 1);
    return abs(texelFetch(source, pixel, 0).rgb - texelFetch(oldDraft, pixel, 0).rgb);
}

void main()
{
    // Bilinear taps include the neighbours, which hold the old object's anti-aliased fringe.
    vec2 diagonal = 0.5 / targetSize;
    vec3 before = textureLod(source, uv - diagonal, 0.0).rgb - textureLod(oldDraft, uv - diagonal, 0.0).rgb;
    vec3 behind = textureLod(source, uv + diagonal, 0.0).rgb - textureLod(oldDraft, uv + diagonal, 0.0).rgb;
    ivec2 pixel = ivec2(gl_FragCoord.xy);
    vec3 size = max(changeAt(pixel), 2.0 * max(abs(before), abs(behind)));

    // A soft shadow is wider than the draft's hard one. Without these taps a removed house leaves the outline of its shadow.
    size = max(max(size, changeAt(pixel + ivec2(0, 6))), max(changeAt(pixel + ivec2(5, -3)), changeAt(pixel + ivec2(-5, -3))));
    float replaced = smoothstep(0.06, 0.13, max(size.r, max(size.g, size.b)));
    result = vec4(smoothEdges(source, uv, targetSize).rgb, replaced);
}

#endif
