// Empties a part of the layer of moving objects, and gives it the depth of the static world.

#include "Fullscreen.glsl"

#ifdef FRAGMENT

uniform sampler2D source;

void main()
{
    gl_FragDepth = texelFetch(source, ivec2(gl_FragCoord.xy), 0).r;
    result = vec4(0.0);
}

#endif
