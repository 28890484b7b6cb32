// What every shader of the interface includes. Places are pixels from the lower left of the window, colours are those of
// the screen, and results are multiplied by their alpha.

LINK vec4 tint;
LINK vec2 uv;
LINK vec2 fromMiddle;
LINK vec4 rounded;          // half the size, the radius of the corners, 1 where all this counts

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
    fromMiddle = uv1;
    rounded = shape;
    gl_Position = vec4(position.xy / window * 2.0 - 1.0, 0.0, 1.0);
}

#else

uniform sampler2D _MainTex;
uniform float isPremultiplied;
uniform vec4 _ColorOverlay;

out vec4 result;

#include "RoundCorners.glsl"

vec4 texel(vec2 at)
{
    vec4 c = textureLod(_MainTex, at, 0.0);
    return vec4(c.rgb * c.a, c.a);
}

// Between a coloured pixel and a clear one the hardware would mix in the clear one's black: a dark line round every model.
// So pixels are multiplied by their alpha first and mixed here, unless the picture is made much smaller.
vec4 straight()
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

// The graphic as it is without anything special.
vec4 painted()
{
    vec4 c = isPremultiplied > 0.5 ? texture(_MainTex, uv) : straight();
    c *= tint * insideOf(fromMiddle, rounded);
    return vec4(mix(c.rgb, _ColorOverlay.rgb * c.a, _ColorOverlay.a), c.a);
}

#endif
