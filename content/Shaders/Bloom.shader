// One direction of the bloom blur.

#include "Fullscreen.glsl"

#ifdef FRAGMENT

uniform sampler2D source;
uniform vec2 blurStep;

void main()
{
    vec3 sum = vec3(0.0);
    float weights = 0.0;
    for (int i = -4; i <= 4; i++)
    {
        float weight = exp(-float(i * i) / 8.0);
        sum += texture(source, uv + blurStep * float(i)).rgb * weight;
        weights += weight;
    }
    result = vec4(sum / weights, 1.0);
}

#endif
