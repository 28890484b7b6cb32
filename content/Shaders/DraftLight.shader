// Lights the surfaces of a draft (see "DraftSurface.glsl"), each pixel once. Small triangles would light most pixels several times.

#define PASS_COLOR
#define DRAFT
#define TONE_MAPPED

#include "Fullscreen.glsl"
#include "Common.glsl"

#ifdef FRAGMENT

uniform sampler2D source;       // colours
uniform sampler2D shapes;
uniform sampler2D staticDepth;
uniform mat4 clipToWorld;
uniform vec4 background;

vec3 worldPosition;
vec3 worldNormal;

#include "Light.glsl"
#include "DraftSurface.glsl"
#include "TownDraft.glsl"

void main()
{
    ivec2 pixel = ivec2(gl_FragCoord.xy);
    float depth = texelFetch(staticDepth, pixel, 0).r;
    vec4 at = clipToWorld * vec4(vec3(gl_FragCoord.xy / targetSize, depth) * 2.0 - 1.0, 1.0);
    worldPosition = at.xyz / at.w;
    int kind;
    vec3 albedo;
    vec2 details;
    readSurface(texelFetch(source, pixel, 0), texelFetch(shapes, pixel, 0), kind, albedo, worldNormal, details);
    outputLight(shadeDraft(kind, draftColor(kind, albedo, details), details));
    result = depth < 1.0 ? result : background;
}

#endif
