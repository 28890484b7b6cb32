// One direction of a depth-aware blur of the ambient occlusion.

#include "Fullscreen.glsl"

#ifdef FRAGMENT

uniform sampler2D source;
uniform vec2 blurStep;          // one pixel along the direction

void main()
{
    ivec2 pixel = ivec2(gl_FragCoord.xy), last = textureSize(source, 0) - 1, stride = ivec2(sign(blurStep));
    float depth = texelFetch(source, pixel, 0).y;
    float sum = 0.0, weights = 0.0;
    for (int i = -OCCLUSION_BLUR; i <= OCCLUSION_BLUR; i++)
    {
        vec2 other = texelFetch(source, clamp(pixel + stride * i, ivec2(0), last), 0).xy;
        float weight = exp(-float(i * i) / 14.0 - abs(other.y - depth) * 900.0);
        sum += other.x * weight;
        weights += weight;
    }
    result = vec4(sum / weights, depth, 0.0, 1.0);
}

#endif
