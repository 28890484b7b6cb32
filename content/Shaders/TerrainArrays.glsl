// The height and normal maps of all tiles, deformations included. Each texture holds one slice for each tile.
#pragma property _TerrainHeight Texture
#pragma property _TerrainNormal Texture

uniform sampler2D _TerrainHeight;
uniform sampler2D _TerrainNormal;

const int SLICE_SIZE = 257;

// The position runs from 0 to 1 across the tile.
ivec2 terrainTexel(int slice, vec2 share)
{
    int columns = max(textureSize(_TerrainHeight, 0).x / SLICE_SIZE, 1);
    return ivec2(slice % columns, slice / columns) * SLICE_SIZE + ivec2(share * float(SLICE_SIZE - 1) + 0.5);
}

// As a fraction of the tile's height.
float terrainHeight(ivec2 texel) { return texelFetch(_TerrainHeight, texel, 0).r; }

vec3 terrainNormal(ivec2 texel) { return texelFetch(_TerrainNormal, texel, 0).xyz * 2.0 - 1.0; }
