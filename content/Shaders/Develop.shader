// Develops the drawn light and averages it down to the size of the picture. Where nothing was drawn the background shows.

#include "Picture.glsl"
#include "Tone.glsl"

#ifdef FRAGMENT

uniform sampler2D picture;
uniform sampler2D glowMap;
uniform float glow;
uniform vec4 background;
uniform vec2 pictureSize;

void main()
{
    vec4 sum = vec4(0.0);
    vec3 halo = glow > 0.0 ? texture(glowMap, uv).rgb * glow : vec3(0.0);
    for (int i = 0; i < 4; i++)
    {
        // Between the drawn pixels, so that each read mixes four of them and slanted edges get more steps.
        vec2 offset = (vec2(i & 1, i >> 1) - 0.5) * 0.72;
        vec4 drawn = texture(picture, uv + offset / pictureSize);
        sum += vec4(develop(drawn.rgb + halo) * drawn.a, drawn.a);
    }
    sum *= 0.25;
    float alpha = sum.a + background.a * (1.0 - sum.a);
    result = vec4((sum.rgb + background.rgb * background.a * (1.0 - sum.a)) / max(alpha, 1e-4), alpha);
}

#endif
