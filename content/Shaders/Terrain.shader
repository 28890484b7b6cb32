// The open land of the map, with a colour map for each tile and, for makers, a rotatable grid.
#pragma property _Color Color 0.565 0.733 0.408 1
#pragma property _MainTex Texture
#pragma property _TileArea Vector 0 0 800 0
#pragma property _TileSlice Int -1
#pragma property _Angle Float 0
#pragma keyword _VIEWDEBUGLINES_ON

#include "World.glsl"

uniform vec4 _TileArea;         // corner x and z, size, height

#ifdef VERTEX

#include "TerrainArrays.glsl"

uniform int _TileSlice;

void main()
{
    mat4 model = placement();
    vec3 local = position, direction = normal;
    if (_TileSlice >= 0)
    {
        ivec2 texel = terrainTexel(_TileSlice, position.xz / _TileArea.z);
        // A modifier can make cliffs of any height, so skirts reach below the base of the tile.
        local.y = uv1.x > 0.0 ? -uv1.x : terrainHeight(texel) * _TileArea.w;
        direction = terrainNormal(texel);
    }
    outputVertex((model * vec4(local, 1.0)).xyz, mat3(model) * direction, 0.0);
}

#else

#include "Grass.glsl"

uniform vec4 _Color;
uniform sampler2D _MainTex;
#include "GridLines.glsl"

void main()
{
    vec3 authored = texture(_MainTex, (worldPosition.xz - _TileArea.xy) / _TileArea.z).rgb;
    vec3 albedo = meadow(pow(_Color.rgb * authored, vec3(2.2)), 99.0, 99.0);
    albedo = withGridLines(albedo);
    outputSurface(Material(albedo, normalize(worldNormal), 0.0, 0.0, 0.0, vec3(0.0)));
}

#endif
