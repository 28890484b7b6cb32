// Included by every UI shader. Positions are in pixels from the lower left of the window, colours are in display space, and
// results are premultiplied by alpha.

VARYING vec4 tint;
VARYING vec2 uv;
VARYING vec2 fromCentre;
VARYING vec4 rounded;          // half size, corner radius, 1 if the corners are rounded

#ifdef VERTEX

layout(location = 0) in vec3 position;
layout(location = 1) in vec4 color;
layout(location = 2) in vec2 uv0;
layout(location = 3) in vec2 uv1;
layout(location = 5) in vec4 shape;

uniform vec2 window;

void main()
{
    tint = vec4(color.rgb * color.a, color.a);
    uv = uv0;
    fromCentre = uv1;
    rounded = shape;
    gl_Position = vec4(position.xy / window * 2.0 - 1.0, 0.0, 1.0);
}

#else

uniform sampler2D _MainTex;
uniform vec4 _ColorOverlay;

out vec4 result;

#include "RoundCorners.glsl"

vec4 texel(vec2 at)
{
    vec4 c = textureLod(_MainTex, at, 0.0);
    return vec4(c.rgb * c.a, c.a);
}

// Hardware filtering of straight alpha mixes in the black of transparent texels, which gives every model a dark fringe. So
// texels are premultiplied first and filtered here, unless the texture is strongly minified.
vec4 sampleStraightAlpha()
{
    vec2 size = vec2(textureSize(_MainTex, 0));
    vec2 place = uv * size - 0.5;
    if (max(length(dFdx(place)), length(dFdy(place))) > 1.5)
    {
        vec4 c = texture(_MainTex, uv);
        return vec4(c.rgb * c.a, c.a);
    }
    vec2 part = fract(place);
    vec2 corner = (floor(place) + 0.5) / size, next = 1.0 / size;
    return mix(mix(texel(corner), texel(corner + vec2(next.x, 0.0)), part.x),
        mix(texel(corner + vec2(0.0, next.y)), texel(corner + next), part.x), part.y);
}

// The graphic's colour with tint, rounded corners and overlay.
vec4 graphicColor()
{
#ifdef STRAIGHT_ALPHA
    vec4 c = sampleStraightAlpha();
#else
    vec4 c = texture(_MainTex, uv);
#endif
    c *= tint * roundedCoverage(fromCentre, rounded);
    return vec4(mix(c.rgb, _ColorOverlay.rgb * c.a, _ColorOverlay.a), c.a);
}

#endif
