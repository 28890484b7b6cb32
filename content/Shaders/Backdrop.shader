// The pale ground on which the board stands. It has no horizon: its colour belongs to the picture, not to the place,
// and only the town's shadow tells where it lies.

#include "World.glsl"

uniform vec3 backdropTop;
uniform vec3 backdropBottom;

#ifdef VERTEX

void main() { place((placement() * vec4(position, 1.0)).xyz, vec3(0, 1, 0), 0.0); }

#else

void main()
{
#ifdef PASS_COLOR
    vec2 uv = gl_FragCoord.xy / pictureSize;
    vec3 c = mix(backdropBottom, backdropTop, smoothstep(-0.05, 1.05, uv.y));
    float side = length((uv - vec2(0.46, 0.55)) * vec2(1.25, 1.0));
    c *= 1.03 - 0.07 * side * side;
    vec2 above = (worldPosition.xz - aboveArea.xy) * aboveArea.z;
    float crowd = smoothstep(0.0, 0.36, dot(texture(wideMap, above).rgb, vec3(0.6))) * 0.55 +
        smoothstep(0.0, 0.3, dot(texture(nearMap, above).rgb, vec3(0.6))) * 0.30;
    float shade = 0.34 * (1.0 - sunReaches(worldPosition, vec3(0, 1, 0)));
    finish(c * mix(vec3(1.0), vec3(0.50, 0.50, 0.60), shade * 1.25 + crowd * 0.55) * mix(1.0, corners(), 0.5));
#else
    show(Material(vec3(0.0), vec3(0, 1, 0), 0.0, 0.0, 0.0, vec3(0.0)));
#endif
}

#endif
