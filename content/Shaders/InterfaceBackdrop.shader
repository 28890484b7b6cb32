// The blurred image below a canvas, covered with a colour.

#include "Interface.glsl"

#ifdef FRAGMENT

uniform sampler2D source;
uniform vec2 targetSize;
uniform float opacity;

void main()
{
    vec3 below = texture(source, gl_FragCoord.xy / targetSize).rgb;
    result = vec4(mix(below * tint.a, tint.rgb, opacity), tint.a);
}

#endif
