// The disc under a brush: a tinted ring with a faint fill. The mesh is a flat disc of radius 1.
#pragma property _Color Color 1 1 1 1

#include "World.glsl"

#ifdef VERTEX

void main()
{
    mat4 toWorld = placement();
    // Shifted towards the camera, so that the trees and flowers just painted do not hide it.
    outputVertex((toWorld * vec4(position, 1.0)).xyz, vec3(0, 1, 0), 18.0);
    // The ring keeps its width in metres whatever the disc's radius.
    float radius = length(toWorld[0].xyz);
    surface = position.xz * radius;
    details = vec2(radius, 0.0);
}

#else

uniform vec4 _Color;

void main()
{
#ifdef PASS_COLOR
    float inside = details.x - length(surface);
    float ring = 1.0 - smoothstep(0.45, 0.53, inside);
    float fill = mix(0.3, 0.08, smoothstep(0.0, 2.2, inside));
    outputLight(pow(max(_Color.rgb, 0.0), vec3(2.2)) * 2.2);
    result.a = _Color.a * max(ring * 0.95, fill) * smoothstep(0.02, 0.1, inside);
#else
    discard;
#endif
}

#endif
