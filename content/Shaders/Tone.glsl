// Tone mapping: soft highlights, slightly raised contrast, cool shadows and warm highlights.

uniform float exposure;
uniform float vignette;

vec3 toneMap(vec3 light)
{
    vec3 c = max(light, 0.0) * exposure;
    float luminance = dot(c, vec3(0.2126, 0.7152, 0.0722));
    vec3 perChannel = 1.0 - exp(-1.18 * c);
    vec3 huePreserving = c * (1.0 - exp(-1.18 * luminance)) / max(luminance, 1e-4);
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
