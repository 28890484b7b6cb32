// What lies below a canvas, blurred and covered with a colour. How thickly stands in the first texture coordinate.

#include "Interface.glsl"

#ifdef FRAGMENT

uniform sampler2D picture;
uniform vec2 pictureSize;

void main()
{
    vec3 below = texture(picture, gl_FragCoord.xy / pictureSize).rgb;
    result = vec4(mix(below * tint.a, tint.rgb, uv.x), tint.a);
}

#endif
