// Blurs what is far from the focus, as a camera close to a model does, and darkens the rim a little.

#include "Picture.glsl"
#include "Common.glsl"

#ifdef FRAGMENT

uniform sampler2D picture;
uniform sampler2D distances;
uniform vec2 pictureSize;
uniform vec4 focus;             // distance, sharp within, fully blurred after, largest radius in pixels
uniform float vignette;

float blurAt(vec2 at) { return clamp((abs(texture(distances, at).r - focus.x) - focus.y) / focus.z, 0.0, 1.0) * focus.w; }

void main()
{
    vec4 sum = texture(picture, uv);
#if BLUR_TAPS > 0
    // Where a sharp thing stands before a blurred one the mixed pixels of its edge stay as they are.
    vec2 pixel = 0.5 / pictureSize;
    float radius = focus.w <= 0.0 ? 0.0 : min(min(blurAt(uv + pixel * vec2(-1, -1)), blurAt(uv + pixel * vec2(1, -1))),
        min(blurAt(uv + pixel * vec2(-1, 1)), blurAt(uv + pixel)));
    if (radius > 0.4)
    {
        float weights = 1.0;
        float turn = 6.2831 * grain(gl_FragCoord.xy);
        for (int i = 0; i < BLUR_TAPS; i++)
        {
            vec2 offset = disk(i, BLUR_TAPS, turn) * radius;
            vec2 at = uv + offset / pictureSize;
            float weight = smoothstep(0.0, 1.0, blurAt(at) - length(offset) + 1.2);
            sum += texture(picture, at) * weight;
            weights += weight;
        }
        sum /= weights;
    }
#endif
    vec2 q = (uv - 0.5) * vec2(1.0, 0.9);
    sum.rgb *= 1.0 - vignette * smoothstep(0.12, 0.62, dot(q, q) * 1.6);
    result = sum;
}

#endif
