// Pixel coverage of a rounded rectangle, given as half size, radius and 1 to enable rounding.
float roundedCoverage(vec2 fromCentre, vec4 rounded)
{
    float pixel = 0.5 * (length(dFdx(fromCentre)) + length(dFdy(fromCentre)));
    if (rounded.w < 0.5) return 1.0;
    vec2 q = abs(fromCentre) - rounded.xy + rounded.z;
    float outside = min(max(q.x, q.y), 0.0) + length(max(q, 0.0)) - rounded.z;
    return clamp(0.5 - outside / max(pixel, 1e-5), 0.0, 1.0);
}
