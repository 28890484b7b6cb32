// Blends an image of the target's size over it.

#include "Fullscreen.glsl"

#ifdef FRAGMENT

uniform sampler2D source;
uniform float opacity;
uniform float patchesOnly;      // 1 takes only the pixels that "Patch.shader" has replaced

void main()
{
    vec4 color = texelFetch(source, ivec2(gl_FragCoord.xy), 0);
    result = vec4(color.rgb, 1.0) * opacity * (1.0 - patchesOnly * color.a);
}

#endif
