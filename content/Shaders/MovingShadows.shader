// Darkens the cached static image where the shadows of moving objects fall.

#include "Fullscreen.glsl"

#ifdef FRAGMENT

#include "DraftShadow.glsl"

uniform sampler2D source;       // the cached image
uniform sampler2D staticDepth;
uniform mat4 clipToSun;
uniform vec4 shadowScale;
uniform vec3 shadeTint;         // ratio of shaded to sunlit ground after tone mapping

// The mean of nine bilinear comparisons, one texel apart, with four: each covers two by two texels and lies between them in the
// ratio of their weights.
float movingShadow(vec3 s)
{
    vec2 size = vec2(textureSize(movingShadowMap, 0));
    vec2 first = floor(s.xy * size - 1.5) + 0.5, part = fract(s.xy * size - 1.5);
    vec2 low = 2.0 - part, high = 1.0 + part;
    vec2 a = (first + 1.0 / low) / size, b = (first + 2.0 + part / high) / size;
    float lit = low.y * (low.x * draftShadowTap(movingShadowMap, vec3(a, s.z)) + high.x * draftShadowTap(movingShadowMap, vec3(b.x, a.y, s.z))) +
        high.y * (low.x * draftShadowTap(movingShadowMap, vec3(a.x, b.y, s.z)) + high.x * draftShadowTap(movingShadowMap, vec3(b, s.z)));
    return 1.0 - lit / 9.0;
}

void main()
{
    ivec2 pixel = ivec2(gl_FragCoord.xy);
    vec4 inSun = clipToSun * vec4(vec3(uv, texelFetch(staticDepth, pixel, 0).r) * 2.0 - 1.0, 1.0);
    vec3 s = inSun.xyz / inSun.w * 0.5 + 0.5;
    s.z -= shadowScale.w;
    float shadow = draftShadowTap(draftShadowMap, s) * movingShadow(s);
    vec3 still = texelFetch(source, pixel, 0).rgb;
    // Tone mapping desaturates sunlit colours, so their shade is more saturated than they are.
    result = vec4(still * mix(vec3(1.0), shadeTint * (0.74 + 0.34 * still), shadow), 1.0);
}

#endif
