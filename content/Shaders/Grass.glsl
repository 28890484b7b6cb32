// Grass in two broad tints: worn beside streets, and sand where it comes to the water. Distances in metres.

#ifdef FRAGMENT

vec3 meadow(vec3 albedo, float toWater, float toStreet)
{
    vec2 w = worldPosition.xz;
    float broad = noise(w * 0.07), middle = noise(w * 0.22 + 7.0), fine = noise(w * 2.3);
    albedo *= mix(vec3(0.86, 0.93, 0.80), vec3(1.10, 1.06, 0.98), smoothstep(0.25, 0.75, broad * 0.6 + middle * 0.4));
    albedo *= 0.965 + 0.07 * fine;
    float worn = 1.0 - smoothstep(6.9, 8.0 + middle * 0.9, toStreet);
    albedo = mix(albedo, albedo * vec3(0.93, 0.90, 0.80), worn * 0.7);
    float shore = toWater + (middle - 0.5) * 1.1;
    albedo = mix(vec3(0.80, 0.66, 0.39) * (0.94 + 0.12 * fine), albedo, smoothstep(0.55, 0.95, shore));
    return albedo * mix(vec3(0.62, 0.66, 0.62), vec3(1.0), smoothstep(-0.9, -0.1, toWater));
}

#endif
