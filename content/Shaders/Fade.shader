// Blends an image of the target's size over it.

#include "Fullscreen.glsl"

#ifdef FRAGMENT

uniform sampler2D source;
uniform float opacity;

void main() { result = vec4(texelFetch(source, ivec2(gl_FragCoord.xy), 0).rgb, 1.0) * opacity; }

#endif
