// Computes the normal map of a tile from its height map. _Height and _Size are the tile's extents in metres.
#pragma property _MainTex Texture
#pragma property _Height Float 1
#pragma property _Size Float 1

#include "Fullscreen.glsl"

#ifdef FRAGMENT

uniform sampler2D _MainTex;
uniform float _Height;
uniform float _Size;

float height(int x, int z) { return texelFetch(_MainTex, ivec2(x, z), 0).r * _Height; }

void main()
{
    ivec2 size = textureSize(_MainTex, 0);
    ivec2 at = ivec2(uv * vec2(size));
    ivec2 low = max(at - 1, 0), high = min(at + 1, size - 1);
    vec2 rise = vec2(height(high.x, at.y) - height(low.x, at.y), height(at.x, high.y) - height(at.x, low.y));
    vec2 slope = rise / (vec2(high - low) * _Size / float(size.x - 1));
    result = vec4(normalize(vec3(-slope.x, 1.0, -slope.y)) * 0.5 + 0.5, 1.0);
}

#endif
