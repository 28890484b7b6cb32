// Tone mapping: soft highlights, slightly raised contrast, cool shadows and warm highlights.

uniform float exposure;
uniform float vignette;

// exp(-x). Drafts use an approximation within 0.003.
vec4 decay(vec4 x)
{
#ifdef DRAFT
    vec4 y = 1.0 / (1.0 + x * (0.125 + 0.0078125 * x));
    y *= y;
    y *= y;
    return y * y;
#else
    return exp(-x);
#endif
}

vec3 toneMap(vec3 light)
{
    vec3 c = max(light, 0.0) * exposure;
    float luminance = dot(c, vec3(0.2126, 0.7152, 0.0722));
    vec4 compressed = 1.0 - decay(1.18 * vec4(c, luminance));
    vec3 perChannel = compressed.rgb;
    vec3 huePreserving = c * compressed.a / max(luminance, 1e-4);
    c = clamp(mix(perChannel, huePreserving, 0.28), 0.0, 1.0);
#ifdef DRAFT
    c = 1.137 * sqrt(c) - 0.142 * c;    // within 0.011 of the power below
#else
    c = pow(c, vec3(1.0 / 2.2));
#endif
    c = mix(c, c * c * (3.0 - 2.0 * c), 0.42);
    float grey = dot(c, vec3(0.3, 0.59, 0.11));
    c += vec3(-0.012, 0.0, 0.022) * (1.0 - grey) * (1.0 - grey) + vec3(0.014, 0.006, -0.012) * grey;
    return clamp(c, 0.0, 1.0);
}

float vignetteAt(vec2 screenUv)
{
    vec2 q = (screenUv - 0.5) * vec2(1.0, 0.9);
    return 1.0 - vignette * smoothstep(0.12, 0.62, dot(q, q) * 1.6);
}
