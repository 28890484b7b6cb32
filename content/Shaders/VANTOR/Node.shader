// A junction. All junctions of a kind share one mesh; a vertex follows up to four arms, and its colour says how much
// each of them. The arms' matrices hold the place in the world, so the object's own is not asked.
#pragma property _Road1Matrix Matrix
#pragma property _Road2Matrix Matrix
#pragma property _Road3Matrix Matrix
#pragma property _Road4Matrix Matrix

#include "../RoadSurface.glsl"
#include "../Ground.glsl"

#ifdef VERTEX

uniform mat4 _Road1Matrix;
uniform mat4 _Road2Matrix;
uniform mat4 _Road3Matrix;
uniform mat4 _Road4Matrix;

const float LIFT = 0.1;     // as high above the ground as the strips that end here
const float REACH = 0.8;

void main()
{
    vec4 own = vec4(position, 1.0);
    vec2 at = (color.r * (_Road1Matrix * own) + color.g * (_Road2Matrix * own) +
        color.b * (_Road3Matrix * own) + color.a * (_Road4Matrix * own)).xz;
    vec3 slope = vec3(groundHeight(at - vec2(REACH, 0)) - groundHeight(at + vec2(REACH, 0)), 2.0 * REACH,
        groundHeight(at - vec2(0, REACH)) - groundHeight(at + vec2(0, REACH)));
    place(vec3(at.x, groundHeight(at) + LIFT + position.y, at.y), normalize(slope), _DepthShift);
}

#endif
