// Smooths the corners' darkening in one direction, but not across edges.

#include "Picture.glsl"

#ifdef FRAGMENT

uniform sampler2D picture;
uniform vec2 blurStep;

void main()
{
    vec4 middle = texture(picture, uv);
    float sum = 0.0, weights = 0.0;
    for (int i = -CORNER_BLUR; i <= CORNER_BLUR; i++)
    {
        vec4 other = texture(picture, uv + blurStep * float(i));
        float weight = exp(-float(i * i) / 14.0) * exp(-abs(other.y - middle.y) * 900.0);
        sum += other.x * weight;
        weights += weight;
    }
    result = vec4(sum / weights, middle.y, 0.0, 1.0);
}

#endif
