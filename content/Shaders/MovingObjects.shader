// Blends the anti-aliased layer of moving objects over the static image.

#include "Fullscreen.glsl"

#ifdef FRAGMENT

#include "EdgeSmoothing.glsl"

uniform sampler2D source;       // premultiplied
uniform vec2 targetSize;

void main() { result = smoothEdges(source, uv, targetSize); }

#endif
