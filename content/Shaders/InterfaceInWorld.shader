// World-space canvases. They are unlit and keep their display colours.

#pragma property _MainTex Texture
#pragma property _ColorOverlay Color 0 0 0 0
#pragma property isPremultiplied Float 1

#include "World.glsl"

VARYING vec4 rounded;

#ifdef VERTEX

void main()
{
    rounded = vec4(uv2, uv3);
    outputVertex((placement() * vec4(position, 1.0)).xyz, vec3(0, 1, 0), 0.05);
}

#else

#include "RoundCorners.glsl"

uniform sampler2D _MainTex;
uniform float isPremultiplied;
uniform vec4 _ColorOverlay;

#if defined(PASS_COLOR) && !defined(TONE_MAPPED)

uniform float exposure;

// Anything brighter would bloom.
const float BRIGHTEST = 2.1;

// Approximate inverse of toneMap() in "Tone.glsl".
vec3 inverseToneMap(vec3 wanted)
{
    vec3 c = wanted;
    for (int i = 0; i < 4; i++)
    {
        vec3 off = mix(c, c * c * (3.0 - 2.0 * c), 0.42) - wanted;
        c = clamp(c - off / (0.58 + 2.52 * c * (1.0 - c)), 0.0, 1.0);
    }
    return min(-log(max(1.0 - pow(c, vec3(2.2)), 1e-3)) / (1.18 * exposure), BRIGHTEST);
}

#endif

void main()
{
#ifdef PASS_COLOR
    vec4 c = texture(_MainTex, surface);
    c.rgb /= mix(1.0, max(c.a, 1e-4), isPremultiplied);
    c.rgb = mix(c.rgb * vertexColor.rgb, _ColorOverlay.rgb, _ColorOverlay.a);
    c.a *= vertexColor.a * roundedCoverage(details, rounded);
#ifdef TONE_MAPPED
    result = c;
#else
    result = vec4(inverseToneMap(c.rgb), c.a);
#endif
#else
    result = vec4(0.0);
#endif
}

#endif
