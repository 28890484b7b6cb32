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

// The graphic as it is without anything special.
vec4 painted()
{
    vec4 c = texture(_MainTex, uv);
    c.rgb *= mix(c.a, 1.0, isPremultiplied);
    c *= tint * insideOf(fromMiddle, rounded);
    return vec4(mix(c.rgb, _ColorOverlay.rgb * c.a, _ColorOverlay.a), c.a);
}

#endif
