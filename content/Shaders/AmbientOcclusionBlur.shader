// One direction of a depth-aware blur of the ambient occlusion.

#include "Fullscreen.glsl"

#ifdef FRAGMENT

uniform sampler2D source;
uniform sampler2D linearDepth;
uniform vec2 blurStep;          // one pixel along the direction

void main()
{
    ivec2 pixel = ivec2(gl_FragCoord.xy), last = textureSize(source, 0) - 1, stride = ivec2(blurStep);
    float depth = texelFetch(linearDepth, pixel, 0).r;
    float sum = 0.0, weights = 0.0;
    for (int i = -OCCLUSION_BLUR; i <= OCCLUSION_BLUR; i++)
    {
        ivec2 other = clamp(pixel + stride * i, ivec2(0), last);
        float weight = exp(-float(i * i) / 14.0 - abs(texelFetch(linearDepth, other, 0).r - depth) * 0.9);
        sum += texelFetch(source, other, 0).r * weight;
        weights += weight;
    }
    result = vec4(sum / weights, 0.0, 0.0, 1.0);
}

#endif
