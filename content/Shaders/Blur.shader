// One direction of a Gaussian blur with a standard deviation of five steps.

#include "Fullscreen.glsl"

#ifdef FRAGMENT

uniform sampler2D source;
uniform vec2 blurStep;

void main()
{
    vec4 sum = vec4(0.0);
    float weights = 0.0;
    for (int i = -12; i <= 12; i++)
    {
        float weight = exp(-float(i * i) / 50.0);
        sum += texture(source, uv + blurStep * float(i)) * weight;
        weights += weight;
    }
    result = sum / weights;
}

#endif
