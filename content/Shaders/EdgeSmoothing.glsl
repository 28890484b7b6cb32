// Anti-aliases an image with five taps, blurring along edges and never across them.

float edgeLevel(vec4 c) { return dot(c, vec4(0.3, 0.59, 0.11, 0.5)); }

vec4 smoothEdges(sampler2D image, vec2 at, vec2 size)
{
    vec2 reach = 0.75 / size;
    vec4 centre = texelFetch(image, ivec2(at * size), 0);
    vec4 a = textureLod(image, at + reach * vec2(-1, -1), 0.0), b = textureLod(image, at + reach * vec2(1, -1), 0.0);
    vec4 c = textureLod(image, at + reach * vec2(-1, 1), 0.0), d = textureLod(image, at + reach * vec2(1, 1), 0.0);
    float la = edgeLevel(a), lb = edgeLevel(b), lc = edgeLevel(c), ld = edgeLevel(d), lm = edgeLevel(centre);
    float contrast = max(max(max(la, lb), max(lc, ld)), lm) - min(min(min(la, lb), min(lc, ld)), lm);
    vec4 mean = (a + b + c + d) * 0.25;
    vec4 along = abs(la - ld) < abs(lb - lc) ? (a + d) * 0.5 : (b + c) * 0.5;
    return mix(centre, mix(mean, along, 0.5), smoothstep(0.04, 0.16, contrast) * 0.65);
}
