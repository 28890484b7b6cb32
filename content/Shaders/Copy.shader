#pragma property _MainTex Texture

#include "Fullscreen.glsl"

#ifdef FRAGMENT

uniform sampler2D _MainTex;

void main() { result = texture(_MainTex, uv); }

#endif
