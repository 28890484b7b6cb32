// Shows one channel of a model in the asset inspector, which lists the names in the attribute of _Show.
#pragma property _Show Float 0 "KeywordEnum(Albedo,Normal,Surface,Details,Triangles,Lighting)"
#pragma property _Color Color 1 1 1 1
#pragma property _MainTex Texture
#pragma keyword PICTURE

#include "../../Shaders/World.glsl"

uniform float _Show;
uniform vec4 _Color;

VARYING vec2 textureUv;
flat VARYING vec3 triangleColor;

vec3 hue(float turns) { return 0.55 + 0.4 * cos(6.2832 * (turns + vec3(0.0, 0.33, 0.67))); }

#ifdef VERTEX

void main()
{
    mat4 model = placement();
    outputVertex((model * vec4(position, 1.0)).xyz, mat3(model) * normal, 0.0);
    textureUv = uv2;
    triangleColor = hue(fract(float(gl_VertexID) * 0.618034));
}

#else

#ifdef PICTURE
uniform sampler2D _MainTex;
#endif

void main()
{
    vec3 n = normalize(worldNormal);
    Material clay = Material(vec3(0.5), n, 0.0, 0.0, 0.0, vec3(0.0));
#ifdef PASS_COLOR
    vec3 albedo = vertexColor.rgb * _Color.rgb;
#ifdef PICTURE
    albedo *= texture(_MainTex, textureUv).rgb;
#endif
    vec3 channels[5] = vec3[5](albedo, n * 0.5 + 0.5, hue(floor(surface.x + 0.5) * 0.381966), vec3(clamp(details, 0.0, 1.0), 0.3), triangleColor);
    int show = int(_Show + 0.5);
    vec3 lit = shade(clay, sampleLighting(worldPosition, n));
    // The factor compensates for the tone mapping, which darkens unlit colours.
    outputLight(show < 5 ? 2.0 * pow(max(channels[min(show, 4)], 0.0), vec3(2.2)) : lit);
#else
    outputSurface(clay);
#endif
}

#endif
