// Grass in two broad tints: worn beside streets, sand where it comes to the water, rock where it is steep, and with
// daisies in the open. Distances in metres.

#ifdef FRAGMENT

// One small round patch in every fourth square of 0.7 m.
float daisies(vec2 w)
{
    vec2 cell = floor(w / 0.7);
    float chance = hash(cell);
    vec2 middle = 0.3 + 0.4 * vec2(hash(cell + 17.0), hash(cell + 41.0));
    return step(0.75, chance) * smoothstep(0.24, 0.12, length(fract(w / 0.7) - middle));
}

// Rock where the ground is steeper than its normal's height says, in broad layers.
vec3 rocky(vec3 albedo, float level, float raggedness)
{
    vec2 w = worldPosition.xz;
    float middle = noise(w * 0.22 + 7.0);
    float steep = smoothstep(level + 0.012, level - 0.012, normalize(worldNormal).y + (middle - 0.5) * raggedness + (noise(w * 2.3) - 0.5) * 0.03);
    float layer = smoothstep(0.3, 0.7, noise(vec2(worldPosition.y * 1.3 + middle * 1.6, (w.x + w.y) * 0.06))) * 0.7 + 0.3 * noise(w * 1.1 + 5.0);
    return mix(albedo, mix(vec3(0.36, 0.32, 0.27), vec3(0.66, 0.58, 0.46), layer), steep);
}

vec3 meadow(vec3 albedo, float toWater, float toStreet)
{
    vec2 w = worldPosition.xz;
    float broad = noise(w * 0.07), middle = noise(w * 0.22 + 7.0), fine = noise(w * 2.3);
    albedo *= mix(vec3(0.86, 0.93, 0.80), vec3(1.10, 1.06, 0.98), smoothstep(0.25, 0.75, broad * 0.6 + middle * 0.4));
    albedo *= 0.965 + 0.07 * fine;
    albedo = mix(albedo, vec3(0.95, 0.92, 0.74), 0.75 * daisies(w) * smoothstep(0.52, 0.66, noise(w * 0.11 + 31.0)));
    albedo = rocky(albedo, 0.735, 0.22);
    float worn = 1.0 - smoothstep(6.9, 8.0 + middle * 0.9, toStreet);
    albedo = mix(albedo, albedo * vec3(0.93, 0.90, 0.80), worn * 0.7);
    float shore = toWater + (middle - 0.5) * 1.1;
    albedo = mix(vec3(0.80, 0.66, 0.39) * (0.94 + 0.12 * fine), albedo, smoothstep(0.55, 0.95, shore));
    return albedo * mix(vec3(0.62, 0.66, 0.62), vec3(1.0), smoothstep(-0.9, -0.1, toWater));
}

// Plants in rows with earth between them.
vec3 crop(vec3 albedo, float row)
{
    vec2 w = worldPosition.xz;
    float furrow = smoothstep(0.45, 0.95, abs(fract(row) - 0.5) * 2.0 + (noise(w * 2.1) - 0.5) * 0.35);
    albedo *= (0.88 + 0.2 * noise(w * 1.7) + 0.1 * hash(vec2(floor(row), 3.0))) * (0.95 + 0.14 * noise(w * 0.13));
    return albedo * mix(vec3(1.0), vec3(0.66, 0.60, 0.54), furrow);
}

#endif
