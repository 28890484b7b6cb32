// A graphic that is drawn in grey by an animated amount.

#pragma property _MainTex Texture
#pragma property _ColorOverlay Color 0 0 0 0
#pragma property _Amount Float 0
#pragma keyword STRAIGHT_ALPHA

#include "../../Shaders/Interface.glsl"

#ifdef FRAGMENT

uniform float _Amount;

void main()
{
    vec4 c = graphicColor();
    result = vec4(mix(c.rgb, vec3(dot(c.rgb, vec3(0.3, 0.59, 0.11))), _Amount), c.a);
}

#endif
