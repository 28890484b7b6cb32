// Text, icons, cards and pictures on a canvas.

#pragma property _MainTex Texture
#pragma property _ColorOverlay Color 0 0 0 0
#pragma keyword STRAIGHT_ALPHA

#include "Interface.glsl"

#ifdef FRAGMENT

void main() { result = graphicColor(); }

#endif
