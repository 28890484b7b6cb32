// Terrain height for vertex stages that drape a surface over the ground. It uses the same triangulation as the game's
// height query, so nothing sinks in or floats.
#pragma property _GroundHeight Texture
#pragma property _GroundArea Vector 0 0 0 0

uniform sampler2D _GroundHeight;   // a float packed into the four bytes of each texel
uniform vec4 _GroundArea;          // corner x and z, cell size

float heightAtVertex(ivec2 at)
{
    uvec4 bytes = uvec4(texelFetch(_GroundHeight, at, 0) * 255.0 + 0.5);
    return uintBitsToFloat(bytes.r | bytes.g << 8 | bytes.b << 16 | bytes.a << 24);
}

// 0 while there is no ground.
float groundHeight(vec2 place)
{
    if (_GroundArea.z <= 0.0) return 0.0;
    vec2 last = vec2(textureSize(_GroundHeight, 0) - 1);
    vec2 cells = clamp((place - _GroundArea.xy) / _GroundArea.z, vec2(0.0), last);
    ivec2 first = ivec2(min(floor(cells), last - 1.0));
    vec2 part = cells - vec2(first);
    float a = heightAtVertex(first);
    float c = heightAtVertex(first + 1);
    float b = heightAtVertex(first + (part.x >= part.y ? ivec2(1, 0) : ivec2(0, 1)));
    return part.x >= part.y ? a + (b - a) * part.x + (c - b) * part.y : a + (b - a) * part.y + (c - b) * part.x;
}
