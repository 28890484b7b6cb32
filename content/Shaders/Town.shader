// The standard shader of the town. Each vertex carries a surface id, as written by the model maker.
#pragma property _Color Color 1 1 1 1
#pragma property _ColorVariation Color 1 1 1 1
#pragma property _ColorOverlay Color 0 0 0 0
#pragma property _DepthShift Float 0
#pragma property _MainTex Texture
#pragma property _Angle Float 0
#pragma keyword PICTURE
#pragma keyword _VIEWDEBUGLINES_ON

#include "World.glsl"
#include "SurfaceKinds.glsl"

uniform vec4 _Color;
uniform vec4 _ColorVariation;
uniform vec4 _ColorOverlay;
uniform float _DepthShift;

#ifdef PICTURE
VARYING vec2 textureUv;
#endif

#ifdef DRAFT
#ifdef PASS_SURFACE
VARYING vec4 surfaceColor;     // both as stored
VARYING vec4 surfaceShape;
#else
VARYING vec4 draftAlbedo;      // linear, with the surface id in alpha
#endif
#endif

#ifdef VERTEX

void main()
{
    mat4 model = placement();
    vec3 world = (model * vec4(position, 1.0)).xyz;
    int kind = int(uv0.x + 0.5);
    vec3 n = mat3(model) * normal;
    // A steep bank would turn into dark slivers along the shore.
    if (kind == GRASS) n = mix(vec3(0, 1, 0), n, smoothstep(0.5, 2.0, uv1.x));
#ifdef DRAFT
    n *= inversesqrt(max(dot(n, n), 1e-12));
    outputVertex(world, n, _DepthShift);
    // Colours are combined per vertex, which is close enough for a draft.
    vec3 albedo = mix(roughlyLinear(color.rgb * _Color.rgb * _ColorVariation.rgb), roughlyLinear(_ColorOverlay.rgb), _ColorOverlay.a);
    albedo = mix(albedo, roughlyLinear(tint.rgb), tint.a);
#ifdef PASS_SURFACE
    surfaceColor = storedColor(kind, sqrt(albedo), uv1);
    surfaceShape = storedShape(n, uv1);
#else
    draftAlbedo = vec4(albedo, float(kind));
#endif
#else
    if (kind == LEAVES || kind == BLADE)
    {
        // Foliage sways with a phase for each plant, more towards the top.
        vec2 root = model[3].xz;
        float reach = wind * 0.012 * min(max(position.y, 0.0), 9.0);
        float phase = time * 0.9 + dot(root, vec2(0.13, 0.17));
        world.xz += reach * (vec2(sin(phase), cos(phase * 0.73 + 1.0)) + 0.5 * sin(phase * 2.3 + world.yx));
    }
    outputVertex(world, n, _DepthShift);
#endif
#ifdef PICTURE
    textureUv = uv2;
#endif
}

#else

#ifdef PICTURE
uniform sampler2D _MainTex;
#endif

#include "TownDraft.glsl"
#include "GridLines.glsl"

#if defined(PASS_SURFACE)

void main()
{
    result = surfaceColor;
    resultShape = surfaceShape;
#ifdef PICTURE
    vec4 picture = texture(_MainTex, textureUv);
    if (picture.a < 0.5) discard;
    result.rgb *= sqrt(roughlyLinear(picture.rgb));
#endif
#ifdef _VIEWDEBUGLINES_ON
    int kind;
    vec3 albedo, n;
    vec2 at;
    readSurface(result, resultShape, kind, albedo, n, at);
    result = storedColor(MATTE, sqrt(withGridLines(draftColor(kind, albedo, at))), vec2(0.0));
#endif
}

#elif defined(DRAFT)

void main()
{
    int kind = int(draftAlbedo.a + 0.5);
    vec3 albedo = draftAlbedo.rgb;
#ifdef PICTURE
    vec4 picture = texture(_MainTex, textureUv);
    if (picture.a < 0.5) discard;
    albedo *= roughlyLinear(picture.rgb);
#endif
    outputLight(shadeDraft(kind, withGridLines(draftColor(kind, albedo, details)), details));
}

#else

#ifdef PASS_COLOR

// What glass and water reflect: the hazy horizon below, the bright sky above.
vec3 brightSky() { return skyLight * vec3(0.60, 0.55, 0.40) + sunLight * vec3(0.19, 0.19, 0.23); }

vec3 sky(vec3 direction) { return mix(skyLight * vec3(0.52, 0.61, 0.57), brightSky(), smoothstep(-0.15, 0.6, direction.y)); }

vec3 shadeGlass(vec3 albedo, vec3 n, Lighting s)
{
    vec3 eye = normalize(cameraPosition - worldPosition);
    vec3 c = albedo * (sunLight * max(dot(n, toSun), 0.0) * s.sun + ambientLight(s, n));
    vec3 reflected = reflect(-eye, n);
    reflected.y += 0.18 * sin(worldPosition.x * 1.3 + worldPosition.y * 0.9);
    float rim = pow(clamp(1.0 - dot(n, eye), 0.0, 1.0), 4.0);
    c = mix(c * 0.75, sky(reflected) * 0.85, 0.28 + 0.5 * rim);
    c += sunLight * pow(max(dot(n, normalize(eye + toSun)), 0.0), 90.0) * s.sun * 0.9;
    // Windows with a value above 0.5 are lit by day; the others light up one by one at dusk.
    float isLit = step(mix(0.5, -0.1, windows), details.x);
    return mix(c, vec3(1.70, 0.92, 0.32) * (0.85 + 0.4 * (1.0 - details.y)), isLit * mix(0.5, 1.0, windows));
}

vec3 shadeWater(vec3 albedo, Lighting s)
{
    vec3 eye = normalize(cameraPosition - worldPosition);
    vec2 w = worldPosition.xz;
    float deep = -details.x;
    vec2 drift = vec2(time * 0.11, time * 0.07);
    vec2 q = w * 0.55 + drift;
    vec2 fine = w * 1.7 - drift * 1.9;
    vec3 n = normalize(vec3((noise(q + 1.0) - 0.5) * 0.22 + (noise(fine) - 0.5) * 0.12, 1.0,
        (noise(q + 9.0) - 0.5) * 0.22 + (noise(fine + 4.0) - 0.5) * 0.12));
    float fresnel = 0.08 + 0.55 * pow(clamp(1.0 - dot(n, eye), 0.0, 1.0), 3.0);
    vec3 base = mix(albedo * 1.25, albedo * vec3(0.40, 0.58, 0.66), smoothstep(0.0, 6.0, deep));
    base *= 0.94 + 0.12 * smoothstep(0.35, 0.75, noise(vec2(w.x * 0.22 + w.y * 0.1, w.y * 0.9 + time * 0.12) + noise(w * 0.3 + drift) * 1.6));
    // In open water the sea bed shows: light over sand, dark over weed.
    base *= mix(vec3(1.0), mix(vec3(0.72, 0.84, 0.92), vec3(1.22, 1.12, 1.02), smoothstep(0.3, 0.7, noise(w * 0.045 + 3.0))), smoothstep(9.0, 20.0, deep));
    base = mix(vec3(0.80, 0.74, 0.52), base, smoothstep(-1.3, 1.6, deep));
    vec3 c = base * (sunLight * max(toSun.y, 0.0) * mix(0.45, 1.0, s.sun) + skyLight * s.sky);
    c = mix(c, mix(skyLight * vec3(0.88, 0.90, 0.78), brightSky(), smoothstep(0.2, 0.9, reflect(-eye, n).y)), fresnel);
    float swell = 0.08 * sin(time * 0.8 + noise(w * 0.5) * 6.0);
    float foam = 1.0 - smoothstep(0.0, 0.16, abs(deep + 0.55 + swell + 0.25 * noise(w * 1.4))) +
        0.6 * (1.0 - smoothstep(0.0, 0.10, abs(deep - 0.55 - swell + 0.5 * noise(w * 0.9 + 3.0))));
    c = mix(c, vec3(1.05) * mix(0.6, 1.0, s.sun), clamp(foam, 0.0, 1.0) * 0.62);
    // A few sparks on the crests of small waves, where the water mirrors the sun. Without the limit to crests, a low sun would
    // whiten the whole bay.
    float crest = smoothstep(0.86, 0.94, noise(w * 4.2 + drift * 3.0));
    float mirrored = smoothstep(0.90, 0.995, dot(n, normalize(eye + toSun)));
    return c + sunLight * crest * mirrored * 0.16 * s.sun;
}

#endif

void main()
{
    int kind = int(surface.x + 0.5);
    vec3 n = normalize(worldNormal);
    // Sheets are seen from both sides. Compare with the face, not with the eye: where a smooth hill curves out of sight its normals
    // already point away.
    vec3 face = cross(dFdx(worldPosition), dFdy(worldPosition));
    face *= sign(dot(face, cameraPosition - worldPosition));
    if (kind != LEAVES && kind != BLADE && dot(n, face) < 0.0) n = -n;
    vec3 albedo = linear(vertexColor.rgb) * linear(_Color.rgb) * linear(_ColorVariation.rgb);
#ifdef PICTURE
    vec4 picture = texture(_MainTex, textureUv);
    if (picture.a < 0.5) discard;
    albedo *= linear(picture.rgb);
#endif
    albedo = mix(albedo, linear(_ColorOverlay.rgb), _ColorOverlay.a);
    vec3 at = worldPosition;
    vec2 w = at.xz;
    Material m = Material(albedo, n, 0.0, 0.0, 0.0, vec3(0.0));

    if (kind == GRASS) m.albedo = meadow(albedo, details.x, details.y);
    else if (kind == LEAVES)
    {
        m.albedo *= 0.86 + 0.28 * (noise(at.xy * 2.6 + at.z * 1.7) * 0.6 + noise(at.zy * 4.9 + at.x * 2.0) * 0.4);
        m.normal = normalize(n + (vec3(noise(at.yz * 3.1), noise(at.xz * 3.1 + 9.0), noise(at.xy * 3.1 + 5.0)) - 0.5) * 0.5);
        m.wrap = 0.32;
        m.translucency = 1.0;
    }
    else if (kind == ASPHALT)
    {
        m.albedo *= 0.95 + 0.09 * noise(w * 5.0) + 0.05 * (noise(w * 0.5) - 0.5);
        m.albedo = mix(m.albedo * 0.90, m.albedo, smoothstep(0.0, 0.5, 3.15 - details.y));
    }
    else if (kind == PAVING)
    {
        vec2 joint = abs(fract(w * 0.8) - 0.5);
        m.albedo *= (0.94 + 0.1 * hash(floor(w * 0.8))) * (1.0 - 0.13 * smoothstep(0.44, 0.49, max(joint.x, joint.y)));
    }
    else if (kind == WOOD) m.albedo *= 0.90 + 0.2 * noise(vec2((w.x + w.y) * 0.35, at.y * 9.0));
    else if (kind == SOIL) m.albedo *= 0.90 + 0.2 * noise(vec2(w.x + w.y, at.y * 2.5) * 1.1);
    else if (kind == BLADE)
    {
        m.normal = normalize(mix(n, vec3(0, 1, 0), 0.6));
        m.wrap = 0.2;
        m.translucency = 1.0;
    }
    else if (kind == FALL)
    {
        // Clear where it bends over the rim, then white in broad veils.
        vec2 veil = vec2(details.y, details.x * 0.14 - time * 0.9);
        float white = noise(veil * vec2(0.9, 1.0)) * 0.6 + noise(veil * vec2(2.6, 1.6) + 7.0) * 0.4;
        m.albedo = mix(albedo * 1.2, vec3(0.88, 0.95, 0.97), smoothstep(0.0, 1.8, details.x) * mix(0.5, 1.0, smoothstep(0.3, 0.65, white)));
        m.wrap = 0.4;
    }
    else if (kind == METAL) m.sheen = 1.0;
#ifdef PASS_COLOR
    else if (kind == WATER) m.normal = vec3(0, 1, 0);
    else if (kind == GLOW) m.emission = albedo * (1.5 * details.x + 2.0 * windows);

    Lighting l = sampleLighting(at, m.normal);
    m.albedo = tinted(withGridLines(m.albedo));
    if (kind == GLASS) outputLight(shadeGlass(m.albedo, n, l));
    else if (kind == WATER) outputLight(shadeWater(m.albedo, l));
    else outputLight(shade(m, l));
#else
    outputSurface(m);
#endif
}

#endif

#endif
