// Particles and ribbons: quads lit by sun and sky, coloured by their instance tint.
#pragma property _MainTex Texture
#pragma keyword DOT
#pragma keyword RIBBON

#include "World.glsl"

#ifdef VERTEX

void main()
{
    mat4 model = placement();
    // The sideways part of a ball's normal, which grows from the middle to the edge of the quad.
    vec3 direction = normalize(model[0].xyz) * position.x + normalize(model[1].xyz) * position.y;
    outputVertex((model * vec4(position, 1.0)).xyz, direction * 2.0, 0.0);
}

#else

uniform sampler2D _MainTex;

void main()
{
#ifdef PASS_COLOR
    vec2 across = surface * 2.0 - 1.0;
    vec4 picture = vec4(1.0);
    vec3 light = sunLight * 0.45 + skyLight * 0.8;
#if defined(DOT)
    // Lit like a ball with a ragged edge: a flat disc would look like paper.
    float radius = length(across);
    vec3 n = normalize(worldNormal + normalize(cameraPosition - worldPosition) * sqrt(max(1.0 - radius * radius, 0.0)));
    light = sunLight * (0.34 + 0.30 * dot(n, toSun)) + skyLight * (0.66 + 0.22 * n.y);
    picture.a = 1.0 - smoothstep(0.15, 1.0, radius + 0.5 * (broadNoise(worldPosition.xy * 2.3 + worldPosition.z) - 0.5));
#elif defined(RIBBON)
    picture.a = 1.0 - smoothstep(0.4, 1.0, abs(across.x));
#else
    picture = texture(_MainTex, surface);
#endif
    vec3 albedo = pow(max(overlay.rgb * picture.rgb, 0.0), vec3(2.2));
    outputLight(albedo * light);
    result.a = overlay.a * picture.a;
#else
    discard;
#endif
}

#endif
