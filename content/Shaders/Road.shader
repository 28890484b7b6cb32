// The strip of a road along its spline. Its mesh lies on the ground already.
#include "RoadSurface.glsl"

#ifdef VERTEX

void main()
{
    mat4 model = placement();
    outputVertex((model * vec4(position, 1.0)).xyz, mat3(model) * normal, _DepthShift);

    // An invalid road is tinted with opaque, pure red. Soften that, so that it still reads as a road.
    overlay = vec4(overlay.rgb * 0.46 + vec3(0.24, 0.25, 0.18), overlay.a * 0.85);
}

#endif

#ifdef FRAGMENT

void main() { outputRoad(readAtlas(_MainTex), normalize(worldNormal)); }

#endif
