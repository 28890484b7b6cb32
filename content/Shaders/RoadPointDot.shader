// The dot on a road's point. Its middle takes the second colour while the point is active. The mesh is a flat disc of radius 1.
#pragma property _Color Color 1 1 1 1
#pragma property _ActiveColor Color 1 1 1 1
#pragma property _Active Int 0

#include "World.glsl"

#ifdef VERTEX

void main()
{
    outputVertex((placement() * vec4(position, 1.0)).xyz, vec3(0, 1, 0), 0.0);
    surface = position.xz;
    details = vec2(0.0);
}

#else

uniform vec4 _Color;
uniform vec4 _ActiveColor;
uniform int _Active;

void main()
{
#ifdef PASS_COLOR
    float radius = length(surface);
    vec4 tint = mix(_Color, _ActiveColor, float(_Active) * (1.0 - smoothstep(0.6, 0.68, radius)));
    outputLight(pow(max(tint.rgb, 0.0), vec3(2.2)) * 2.2);
    result.a = tint.a * (1.0 - smoothstep(0.9, 0.98, radius));
#else
    discard;
#endif
}

#endif
