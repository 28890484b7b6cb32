// Writes the top surface of a mesh into a tile's height map, as a fraction of _Height.
#pragma property _Height Float 1

VARYING float height;      // metres above the tile's base

#ifdef VERTEX

layout(location = 0) in vec3 position;
layout(location = 8) in mat4 placement;
uniform mat4 viewProjection;

// The quadrant's camera is orthographic. Its far plane is the tile's base, its near plane this far above.
const float DEPTH_RANGE = 800.0;

void main()
{
    gl_Position = viewProjection * placement * vec4(position, 1.0);
    height = (1.0 - gl_Position.z) * 0.5 * DEPTH_RANGE;
}

#else

uniform float _Height;
out vec4 result;

const float MAX_RISE_PER_TEXEL = 200.0;

void main()
{
    // A wall seen edge-on can still cover a texel centre. Its interpolated height is far off and would raise a spike.
    if (!(fwidth(height) < MAX_RISE_PER_TEXEL)) discard;
    result = vec4(clamp(height / _Height, 0.0, 1.0), 0.0, 0.0, 1.0);
}

#endif
