// Turns heights in metres, packed into four bytes each, into fractions of the tile's height.
#pragma property _MainTex Texture
#pragma property _Height Float 1

#include "Fullscreen.glsl"

#ifdef FRAGMENT

uniform sampler2D _MainTex;
uniform float _Height;

void main()
{
    uvec4 bytes = uvec4(texture(_MainTex, uv) * 255.0 + 0.5);
    result = vec4(uintBitsToFloat(bytes.r | bytes.g << 8 | bytes.b << 16 | bytes.a << 24) / _Height, 0.0, 0.0, 1.0);
}

#endif
