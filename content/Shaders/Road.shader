// The strip of a road along its line. Its mesh lies on the ground already.
#include "RoadSurface.glsl"

#ifdef VERTEX

void main()
{
    mat4 to = placement();
    place((to * vec4(position, 1.0)).xyz, mat3(to) * normal, _DepthShift);
}

#endif
