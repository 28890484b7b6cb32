// Darkens the cached static image where the shadows of moving objects fall.

#include "Fullscreen.glsl"

#ifdef FRAGMENT

#include "DraftShadow.glsl"

uniform sampler2D source;       // the cached image
uniform sampler2D staticDepth;
uniform mat4 clipToSun;
uniform vec4 shadowScale;
uniform vec3 shadeTint;         // ratio of shaded to sunlit ground after tone mapping

void main()
{
    ivec2 pixel = ivec2(gl_FragCoord.xy);
    vec4 inSun = clipToSun * vec4(vec3(uv, texelFetch(staticDepth, pixel, 0).r) * 2.0 - 1.0, 1.0);
    vec3 s = inSun.xyz / inSun.w * 0.5 + 0.5;
    s.z -= shadowScale.w;
    vec3 still = texelFetch(source, pixel, 0).rgb;
    // Shadows on water are faint, so that a static one does not hide a moving one. No other large surface is as blue.
    float water = smoothstep(0.1, 0.25, still.b - still.r);
    float shadow = mix(draftShadowTap(draftShadowMap, s), 0.5, water) * (1.0 - softShadowTap(movingShadowMap, s));
    // Tone mapping desaturates sunlit colours, so their shade is more saturated than they are.
    result = vec4(still * mix(vec3(1.0), shadeTint * (0.74 + 0.34 * still), shadow), 1.0);
}

#endif
