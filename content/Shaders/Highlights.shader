// The light above a threshold, which the bloom blurs.

#include "Fullscreen.glsl"

#ifdef FRAGMENT

uniform sampler2D source;
uniform vec2 sourceRows;        // scale and offset from the image's v to that of the band
uniform float threshold;

void main()
{
    result = vec4(max(texture(source, vec2(uv.x, uv.y * sourceRows.x + sourceRows.y)).rgb - threshold, 0.0), 1.0);
}

#endif
