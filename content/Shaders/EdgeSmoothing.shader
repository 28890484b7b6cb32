// The last pass of the quality levels without supersampling: anti-aliasing and vignette.

#include "Fullscreen.glsl"

#ifdef FRAGMENT

#include "EdgeSmoothing.glsl"
#include "Tone.glsl"

uniform sampler2D source;
uniform vec2 targetSize;

void main()
{
    result = smoothEdges(source, uv, targetSize);
    result.rgb *= vignetteAt(uv);
}

#endif
