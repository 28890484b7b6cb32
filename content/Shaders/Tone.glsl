// From light to the colours of the screen: soft highlights, a little more contrast, cool shade and warm light.

uniform float exposure;

vec3 develop(vec3 light)
{
    vec3 c = max(light, 0.0) * exposure;
    float level = dot(c, vec3(0.2126, 0.7152, 0.0722));
    vec3 apart = 1.0 - exp(-1.18 * c);
    vec3 together = c * (1.0 - exp(-1.18 * level)) / max(level, 1e-4);
    c = pow(clamp(mix(apart, together, 0.28), 0.0, 1.0), vec3(1.0 / 2.2));
    c = mix(c, c * c * (3.0 - 2.0 * c), 0.42);
    float grey = dot(c, vec3(0.3, 0.59, 0.11));
    c += vec3(-0.012, 0.0, 0.022) * (1.0 - grey) * (1.0 - grey) + vec3(0.014, 0.006, -0.012) * grey;
    return clamp(c, 0.0, 1.0);
}
