// The pale table under the board. Its gradient is in screen space, so there is no horizon; only the board's shadow shows
// where it lies.

#include "World.glsl"

uniform vec3 backdropTop;
uniform vec3 backdropBottom;

#ifdef VERTEX

void main() { outputVertex((placement() * vec4(position, 1.0)).xyz, vec3(0, 1, 0), 0.0); }

#else

void main()
{
#ifdef PASS_COLOR
    vec2 uv = imagePixel() / targetSize;
    vec3 c = mix(backdropBottom, backdropTop, smoothstep(-0.05, 1.05, uv.y));
    float side = length((uv - vec2(0.46, 0.55)) * vec2(1.25, 1.0));
    c *= 1.03 - 0.07 * side * side;
    vec2 above = (worldPosition.xz - aboveArea.xy) * aboveArea.z;
    float crowd = smoothstep(0.0, 0.36, dot(textureLod(wideMap, above, 0.0).rgb, vec3(0.6))) * 0.55;
#ifndef DRAFT
    crowd += smoothstep(0.0, 0.3, dot(textureLod(nearMap, above, 0.0).rgb, vec3(0.6))) * 0.30;
#endif
    // A normal towards the sun, because the table is not in the shadow map: with its real slope it would shade itself near the map's
    // far plane, up to a hard edge.
    float shadow = 0.34 * (1.0 - sunVisibility(worldPosition, toSun));
    outputLight(c * mix(vec3(1.0), vec3(0.50, 0.50, 0.60), shadow * 1.25 + crowd * 0.55) * mix(1.0, ambientOcclusion(), 0.5));
#else
    outputSurface(Material(vec3(0.0), vec3(0, 1, 0), 0.0, 0.0, 0.0, vec3(0.0)));
#endif
}

#endif
