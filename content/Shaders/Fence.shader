// Fence pieces that stand at height 0. Each vertex is lifted by the ground below it, so rails slope and posts stay upright.
#pragma property _ColorVariation Color 1 1 1 1

#include "World.glsl"
#include "Ground.glsl"

#ifdef VERTEX

void main()
{
    mat4 model = placement();
    vec3 world = (model * vec4(position, 1.0)).xyz;
    world.y += groundHeight(world.xz);
    outputVertex(world, mat3(model) * normal, 0.0);
}

#else

uniform vec4 _ColorVariation;

void main()
{
    vec3 albedo = linear(vertexColor.rgb * _ColorVariation.rgb);
    outputSurface(Material(albedo, normalize(worldNormal), 0.0, 0.0, 0.0, vec3(0.0)));
}

#endif
