// The scenario editor's grid on the ground, turned by _Angle (radians). Without its keyword it draws nothing.
#ifdef _VIEWDEBUGLINES_ON
uniform float _Angle;
const float GRID = 8.0;

vec3 withGridLines(vec3 albedo)
{
    vec2 turned = mat2(cos(_Angle), sin(_Angle), -sin(_Angle), cos(_Angle)) * worldPosition.xz / GRID;
    vec2 line = abs(fract(turned - 0.5) - 0.5) / max(fwidth(turned), 0.025);
    float isGround = step(0.5, worldNormal.y);
    return mix(albedo, vec3(0.9), 0.6 * isGround * (1.0 - min(min(line.x, line.y), 1.0)));
}
#else
#define withGridLines(albedo) (albedo)
#endif
