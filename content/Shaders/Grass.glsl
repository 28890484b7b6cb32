// Grass: mown on the lawn, in two broad tints outside it, sand where it comes to the water, and rock where it is steep.
// Distances in metres, negative inside.

#ifdef FRAGMENT

// Blends in layered rock where the normal's y is below the given level.
vec3 rocky(vec3 albedo, float level, float raggedness)
{
    vec2 w = worldPosition.xz;
    float middle = noise(w * 0.22 + 7.0);
    float upright = normalize(worldNormal).y + (middle - 0.5) * raggedness + (noise(w * 2.3) - 0.5) * 0.03;
    float steep = 1.0 - smoothstep(level - 0.012, level + 0.012, upright);
    float layer = smoothstep(0.3, 0.7, noise(vec2(worldPosition.y * 1.3 + middle * 1.6, (w.x + w.y) * 0.06))) * 0.7 + 0.3 * noise(w * 1.1 + 5.0);
    return mix(albedo, mix(vec3(0.36, 0.32, 0.27), vec3(0.66, 0.58, 0.46), layer), steep);
}

// Mown grass: two tints in patches of 10 to 20 m, mowing stripes in long, loose curves, and a few drifts of daisies.
vec3 lawn(vec3 albedo, float broad)
{
    vec2 w = worldPosition.xz;
    float swath = wave(w.x * 0.62 + w.y * 0.80 + 2.4 * wave(w.y * 0.05 - w.x * 0.03));
    albedo *= mix(vec3(0.56, 0.62, 0.41), vec3(0.70, 0.74, 0.47), smoothstep(0.15, 0.85, broad));
    albedo *= 1.0 + 0.11 * smoothstep(-0.3, 0.3, swath) + 0.12 * (noise(w * 1.7) - 0.5) + 0.16 * (noise(w * 7.3) - 0.5);
#ifndef PASS_ABOVE
    // At most one flower in each cell, and only where the broad noise makes a drift.
    const float CELLS = 1.4;
    vec2 cell = floor(w * CELLS);
    vec2 flower = w * CELLS - cell - 0.5 - (vec2(hash(cell + 3.0), hash(cell + 17.0)) - 0.5) * 0.55;
    vec2 place = cell / CELLS;
    float drift = smoothstep(0.76, 0.95, broadNoise(place * 0.09 + 31.0) * 0.8 + broadNoise(place * 0.4) * 0.25);
    float size = length(flower) / CELLS;
    float isFlower = step(hash(cell + 41.0), drift * 0.8);
    albedo = mix(albedo, vec3(0.92, 0.90, 0.82), isFlower * (1.0 - smoothstep(0.10, 0.15, size)));
    albedo = mix(albedo, vec3(0.85, 0.50, 0.06), isFlower * (1.0 - smoothstep(0.04, 0.06, size)));
#endif
    return albedo;
}

vec3 meadow(vec3 albedo, float toWater, float toLawn)
{
    vec2 w = worldPosition.xz;
    float broad = broadNoise(w * 0.07);
    vec3 mown = lawn(albedo, broad);
    if (toLawn < -0.6) return mown;

    float middle = noise(w * 0.22 + 7.0), fine = noise(w * 2.3);
    albedo *= mix(vec3(0.86, 0.93, 0.80), vec3(1.10, 1.06, 0.98), smoothstep(0.25, 0.75, broad * 0.6 + middle * 0.4));
    albedo *= 0.965 + 0.07 * fine;
    // Long grass is darker, on a land that has a lawn at all.
    albedo *= mix(vec3(0.54, 0.64, 0.54), vec3(1.0), step(90.0, toLawn));
    albedo = rocky(mix(mown, albedo, smoothstep(-0.2, 0.3, toLawn + (fine - 0.5) * 0.7)), 0.4, 0.1);
    float shore = toWater + (middle - 0.5) * 0.6;
    albedo = mix(vec3(0.80, 0.66, 0.39) * (0.94 + 0.12 * fine), albedo, smoothstep(0.75, 1.25, shore));
    return albedo * mix(vec3(0.62, 0.66, 0.62), vec3(1.0), smoothstep(-1.6, -0.7, toWater));
}

#endif
