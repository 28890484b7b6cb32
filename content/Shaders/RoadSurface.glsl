// What strips and junctions of roads share: the bands of one picture, modulated by noise so that long roads do not repeat.
#pragma property _MainTex Texture
#pragma property _NoiseTex Texture
#pragma property _NoiseScale Vector 0 0 0 0
#pragma property _ColorOverlay Color 0 0 0 0
#pragma property _DepthShift Float 0.05

#include "World.glsl"

uniform float _DepthShift;

#ifdef FRAGMENT

uniform sampler2D _MainTex;
uniform sampler2D _NoiseTex;
uniform vec4 _NoiseScale;
uniform vec4 _ColorOverlay;

void main()
{
    vec3 albedo = pow(texture(_MainTex, surface).rgb, vec3(2.2));
    if (_NoiseScale.x > 0.0) albedo *= 0.85 + 0.3 * texture(_NoiseTex, worldPosition.xz * _NoiseScale.xy).r;
    albedo *= 0.97 + 0.06 * noise(worldPosition.xz * 4.0);
    albedo = mix(albedo, pow(max(_ColorOverlay.rgb, 0.0), vec3(2.2)), _ColorOverlay.a);
    show(Material(albedo, normalize(worldNormal), 0.0, 0.0, 0.0, vec3(0.0)));
}

#endif
