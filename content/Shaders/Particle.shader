// Particles and ribbons: quads lit by sun and sky, coloured by their instance tint.
#pragma property _MainTex Texture
#pragma keyword DOT
#pragma keyword RIBBON

#include "World.glsl"

#ifdef VERTEX

void main() { outputVertex((placement() * vec4(position, 1.0)).xyz, vec3(0, 1, 0), 0.0); }

#else

uniform sampler2D _MainTex;

void main()
{
#ifdef PASS_COLOR
    vec2 across = surface * 2.0 - 1.0;
    vec4 picture = vec4(1.0);
#if defined(DOT)
    picture.a = 1.0 - smoothstep(0.5, 1.0, length(across));
#elif defined(RIBBON)
    picture.a = 1.0 - smoothstep(0.4, 1.0, abs(across.x));
#else
    picture = texture(_MainTex, surface);
#endif
    vec3 albedo = pow(max(overlay.rgb * picture.rgb, 0.0), vec3(2.2));
    outputLight(albedo * (sunLight * 0.45 + skyLight * 0.8));
    result.a = overlay.a * picture.a;
#else
    discard;
#endif
}

#endif
