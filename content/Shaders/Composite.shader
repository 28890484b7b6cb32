// Puts the layer of moving objects over the cached static image, and darkens the static image where their shadows fall.

#include "Fullscreen.glsl"

#ifdef FRAGMENT

#include "EdgeSmoothing.glsl"
#include "DraftShadow.glsl"

uniform sampler2D source;       // the cached image
uniform sampler2D staticDepth;
uniform sampler2D movingLayer;  // premultiplied
uniform mat4 clipToSun;
uniform vec2 targetSize;
uniform vec4 shadowScale;
uniform vec3 shadeTint;         // ratio of shaded to sunlit ground after tone mapping

// Neighbouring bilinear taps blend into each other; taps that lie farther apart would leave steps along the edge.
float movingShadow(vec3 s)
{
    vec2 texel = 1.0 / vec2(textureSize(movingShadowMap, 0));
    float lit = 0.0;
    for (int i = 0; i < 9; i++) lit += draftShadowTap(movingShadowMap, s + vec3((vec2(i % 3, i / 3) - 1.0) * texel, 0.0));
    return 1.0 - lit / 9.0;
}

void main()
{
    ivec2 pixel = ivec2(gl_FragCoord.xy);
    vec4 inSun = clipToSun * vec4(vec3(uv, texelFetch(staticDepth, pixel, 0).r) * 2.0 - 1.0, 1.0);
    vec3 s = inSun.xyz / inSun.w * 0.5 + 0.5;
    s.z -= shadowScale.w;
    float shadow = draftShadowTap(draftShadowMap, s) * movingShadow(s);
    vec4 moving = smoothEdges(movingLayer, uv, targetSize);
    vec3 still = texelFetch(source, pixel, 0).rgb;
    // Tone mapping desaturates sunlit colours, so their shade is more saturated than they are.
    still *= mix(vec3(1.0), shadeTint * (0.74 + 0.34 * still), shadow);
    result = vec4(still * (1.0 - moving.a) + moving.rgb, 1.0);
}

#endif
