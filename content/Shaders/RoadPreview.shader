// The strip of a road that is being drawn. It leaves the asphalt of the roads that it joins free, so that it ends at their kerbs.
// Joints: a point on the road's centre line and its direction. Widths: half the asphalt; negative if the road starts at the point.
#pragma property _Joint0 Vector 0 0 0 0
#pragma property _Joint1 Vector 0 0 0 0
#pragma property _Joint2 Vector 0 0 0 0
#pragma property _Joint3 Vector 0 0 0 0
#pragma property _JointWidths Vector 0 0 0 0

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

uniform vec4 _Joint0;
uniform vec4 _Joint1;
uniform vec4 _Joint2;
uniform vec4 _Joint3;
uniform vec4 _JointWidths;

// The joined road may curve. Farther off, its direction at the joint says nothing about where it runs.
const float REACH = 4.0;

bool isOnRoad(vec4 joint, float halfWidth)
{
    vec2 offset = worldPosition.xz - joint.xy;
    float across = abs(offset.x * joint.w - offset.y * joint.z);
    float along = dot(offset, joint.zw);
    return across < abs(halfWidth) && abs(along) < REACH * abs(halfWidth) && (halfWidth > 0.0 || along > 0.0);
}

void main()
{
    outputRoad(readAtlas(_MainTex), normalize(worldNormal));

    // Last, because the texture reads compare neighbouring pixels, which are undefined once discarded.
    if (isOnRoad(_Joint0, _JointWidths.x) || isOnRoad(_Joint1, _JointWidths.y) ||
        isOnRoad(_Joint2, _JointWidths.z) || isOnRoad(_Joint3, _JointWidths.w)) discard;
}

#endif
