// Procedural noise and sampling patterns.

// Interleaved gradient noise: neighbouring pixels average out.
float gradientNoise(vec2 pixel) { return fract(52.9829189 * fract(dot(pixel, vec2(0.06711056, 0.00583715)))); }

float hash(vec2 p)
{
    p = fract(p * vec2(123.34, 456.21));
    p += dot(p, p + 45.32);
    return fract(p.x * p.y);
}

// Value noise from 0 to 1, for large features that the draft must show too.
float broadNoise(vec2 p)
{
    vec2 cell = floor(p);
    vec2 f = fract(p);
    f = f * f * (3.0 - 2.0 * f);
    return mix(mix(hash(cell), hash(cell + vec2(1, 0)), f.x), mix(hash(cell + vec2(0, 1)), hash(cell + vec2(1, 1)), f.x), f.y);
}

// Value noise for surface detail. Drafts and the blurred top-down map use its mean.
float noise(vec2 p)
{
#if defined(DRAFT) || defined(PASS_ABOVE)
    return 0.5;
#else
    return broadNoise(p);
#endif
}

// From display to linear colours, within 0.015.
vec3 roughlyLinear(vec3 c) { return c * c * (0.75 + 0.25 * c); }

vec3 linear(vec3 c)
{
#ifdef PASS_SURFACE
    return roughlyLinear(c);
#else
    return pow(max(c, 0.0), vec3(2.2));
#endif
}

// A sine. Drafts use two parabolas, which differ by less than 0.002.
float wave(float x)
{
#ifdef DRAFT
    float t = fract(x * 0.15915494 + 0.5) - 0.5;
    float y = t * (8.0 - 16.0 * abs(t));
    return y * (0.775 + 0.225 * abs(y));
#else
    return sin(x);
#endif
}

// The direction in which a pixel's spiral of taps starts.
vec2 spiralStart(vec2 pixel)
{
    float angle = 6.2831 * gradientNoise(pixel);
    return vec2(cos(angle), sin(angle));
}

// Tap i of n on a spiral that covers the unit disk evenly. Rotates the direction by the golden angle for the next tap.
vec2 spiralTap(inout vec2 direction, int i, int n)
{
    vec2 tap = direction * sqrt((float(i) + 0.5) / float(n));
    direction = mat2(-0.737367, 0.675492, -0.675492, -0.737367) * direction;
    return tap;
}
