// The small shadow maps of the cached path: one for the static world, one for moving objects. Both share one projection.

uniform sampler2DShadow draftShadowMap;
uniform sampler2DShadow movingShadowMap;

// One bilinear comparison: 0 in shadow, 1 in the sun and outside the map.
float draftShadowTap(sampler2DShadow map, vec3 s)
{
    float isOutside = step(0.5, max(abs(s.x - 0.5), abs(s.y - 0.5)));
    return max(textureLod(map, vec3(s.xy, min(s.z, 0.999)), 0.0), isOutside);
}
