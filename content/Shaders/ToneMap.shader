// Tone-maps the supersampled light and downsamples it. The background shows where nothing was drawn.

#include "Fullscreen.glsl"
#include "Tone.glsl"

#ifdef FRAGMENT

uniform sampler2D source;
uniform vec2 sourceRows;        // scale and offset from the image's v to that of the band
uniform vec4 background;
uniform vec2 targetSize;

void main()
{
    vec4 sum = vec4(0.0);
    for (int i = 0; i < 4; i++)
    {
        // Taps lie between texels, so that each averages four of them and slanted edges get more gradations.
        vec2 at = uv + (vec2(i & 1, i >> 1) - 0.5) * 0.72 / targetSize;
        vec4 drawn = texture(source, vec2(at.x, at.y * sourceRows.x + sourceRows.y));
        sum += vec4(toneMap(drawn.rgb) * drawn.a, drawn.a);
    }
    sum *= 0.25;
    float alpha = sum.a + background.a * (1.0 - sum.a);
    result = vec4((sum.rgb + background.rgb * background.a * (1.0 - sum.a)) / max(alpha, 1e-4), alpha);
}

#endif
