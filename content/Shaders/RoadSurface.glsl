// What road strips and junctions share: the bands of one atlas, varied by noise so that long roads do not repeat.
#pragma property _MainTex Texture
#pragma property _NoiseTex Texture
#pragma property _NoiseScale Vector 0 0 0 0
#pragma property _ColorOverlay Color 0 0 0 0
#pragma property _DepthShift Float 0.05

#include "World.glsl"

uniform float _DepthShift;

#ifdef FRAGMENT

uniform sampler2D _MainTex;
uniform sampler2D _NoiseTex;
uniform vec4 _NoiseScale;

// The mip level follows the size of a pixel on the ground. Texture coordinates change too fast in the thin triangles of a
// junction, where they would select levels that mix neighbouring bands.
vec3 readAtlas(sampler2D atlas)
{
    const float TEXELS_PER_METRE = 70.0, LAST_LEVEL = 3.3;
    return textureLod(atlas, surface, clamp(log2(length(fwidth(worldPosition.xz)) * TEXELS_PER_METRE), 0.0, LAST_LEVEL)).rgb;
}

void outputRoad(vec3 atlasColor, vec3 facing)
{
    vec3 albedo = linear(atlasColor);
    if (_NoiseScale.x > 0.0) albedo *= 0.85 + 0.3 * texture(_NoiseTex, worldPosition.xz * _NoiseScale.xy).r;
    albedo *= 0.97 + 0.06 * noise(worldPosition.xz * 4.0);
    outputSurface(Material(albedo, facing, 0.0, 0.0, 0.0, vec3(0.0)));
}

#endif
