// What is brighter than white, small and soft, to be added as a halo.

#include "Picture.glsl"

#ifdef FRAGMENT

uniform sampler2D picture;
uniform vec2 blurStep;
uniform float threshold;

void main()
{
    vec3 sum = vec3(0.0);
    float weights = 0.0;
    for (int i = -4; i <= 4; i++)
    {
        float weight = exp(-float(i * i) / 8.0);
        sum += max(texture(picture, uv + blurStep * float(i)).rgb - threshold, 0.0) * weight;
        weights += weight;
    }
    result = vec4(sum / weights, 1.0);
}

#endif
