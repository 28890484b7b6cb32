// The small shadow maps of the cached path: one for the static world, one for moving objects. Both share one projection.

uniform sampler2DShadow draftShadowMap;
uniform sampler2DShadow movingShadowMap;

// One bilinear comparison: 0 in shadow, 1 in the sun and outside the map.
float draftShadowTap(sampler2DShadow map, vec3 s)
{
    float isOutside = step(0.5, max(abs(s.x - 0.5), abs(s.y - 0.5)));
    return max(textureLod(map, vec3(s.xy, min(s.z, 0.999)), 0.0), isOutside);
}

// The mean of nine bilinear comparisons, one texel apart, with four: each covers two by two texels and lies between them in the
// ratio of their weights.
float softShadowTap(sampler2DShadow map, vec3 s)
{
    vec2 size = vec2(textureSize(map, 0));
    vec2 first = floor(s.xy * size - 1.5) + 0.5, part = fract(s.xy * size - 1.5);
    vec2 low = 2.0 - part, high = 1.0 + part;
    vec2 a = (first + 1.0 / low) / size, b = (first + 2.0 + part / high) / size;
    float lit = low.y * (low.x * draftShadowTap(map, vec3(a, s.z)) + high.x * draftShadowTap(map, vec3(b.x, a.y, s.z))) +
        high.y * (low.x * draftShadowTap(map, vec3(a.x, b.y, s.z)) + high.x * draftShadowTap(map, vec3(b, s.z)));
    return lit / 9.0;
}
