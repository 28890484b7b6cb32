// The last pass: blurs what is far from the focus, like a camera close to a model, and adds bloom and vignette.

#include "Fullscreen.glsl"
#include "Common.glsl"
#include "Tone.glsl"

#ifdef FRAGMENT

uniform sampler2D source;
uniform sampler2D linearDepth;
uniform sampler2D bloomMap;
uniform float bloom;
uniform vec2 targetSize;
uniform vec4 focus;             // distance, sharp range, transition range, largest radius in pixels

float blurAt(vec2 at) { return clamp((abs(textureLod(linearDepth, at, 0.0).r - focus.x) - focus.y) / focus.z, 0.0, 1.0) * focus.w; }

void main()
{
    vec4 sum = textureLod(source, uv, 0.0);
#if BLUR_TAPS > 0
    // The smallest radius of the four samples keeps the edge of a sharp object in front of a blurred one sharp.
    vec2 pixel = 1.0 / targetSize;
    float radius = focus.w <= 0.0 ? 0.0 : min(min(blurAt(uv + pixel * vec2(-1, -1)), blurAt(uv + pixel * vec2(1, -1))),
        min(blurAt(uv + pixel * vec2(-1, 1)), blurAt(uv + pixel)));
    float weights = 1.0;
    vec2 direction = spiralStart(gl_FragCoord.xy);
    // A loop with no iterations is the one kind of branch that software drivers skip.
    int taps = radius > 0.4 ? BLUR_TAPS : 0;
    for (int i = 0; i < taps; i++)
    {
        vec2 offset = spiralTap(direction, i, BLUR_TAPS) * radius;
        vec2 at = uv + offset / targetSize;
        float weight = smoothstep(0.0, 1.0, blurAt(at) - length(offset) + 1.2);
        sum += textureLod(source, at, 0.0) * weight;
        weights += weight;
    }
    sum /= weights;
#endif
    // The tone curve is close to 1 - exp(-1.18 x), so this is nearly the same as adding the halo before it. Squares stand in for gamma.
    vec3 halo = textureLod(bloomMap, uv, 0.0).rgb * bloom;
    sum.rgb = sqrt(max(1.0 - (1.0 - sum.rgb * sum.rgb) * exp(-1.18 * halo), 0.0));
    result = vec4(sum.rgb * vignetteAt(uv), sum.a);
}

#endif
