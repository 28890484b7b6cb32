// A junction. All junctions of a kind share one mesh, whose vertices follow up to four arm matrices, weighted by their colour.
// The matrices include the world position, so the object's transform is not used. Strips that run from one arm to the next follow
// a rail between the two instead (see JunctionRail): uv1 is the place on it, uv2.x its number. The bars of a zebra crossing have the
// number -2.
#pragma property _Road1Matrix Matrix
#pragma property _Road2Matrix Matrix
#pragma property _Road3Matrix Matrix
#pragma property _Road4Matrix Matrix
#pragma property _RailsX Matrix
#pragma property _RailsZ Matrix
#pragma property _RailShapes Matrix
#pragma property _MixedRails Vector 0 0 0 0
#pragma property _HiddenCrossings Vector 0 0 0 0
#pragma property _MainSurfaces Matrix
#pragma property _MainRadii Vector 0 0 0 0
#pragma property _CenterRadius Float 0
#pragma property _Kerb Vector 0 0 0 0
#pragma property _SecondTex Texture

#include "../RoadSurface.glsl"
#include "../Ground.glsl"

uniform vec4 _MixedRails;   // per rail: 1 when it touches an arm with the second atlas

#ifdef VERTEX

uniform mat4 _Road1Matrix;
uniform mat4 _Road2Matrix;
uniform mat4 _Road3Matrix;
uniform mat4 _Road4Matrix;
uniform mat4 _RailsX;       // per rail: four Bezier control points
uniform mat4 _RailsZ;
uniform mat4 _RailShapes;   // per rail: metres of lead-in, curve and lead-out; texture repeats
uniform vec4 _HiddenCrossings; // per arm: 1 when it has no zebra crossing

const float LIFT = 0.1;     // as high above the ground as the strips that end here
const float REACH = 0.8;
const float LEAD = 1.0 / 16.0;

// x and z, and the texture coordinate along the rail.
vec3 onRail(int rail, float progress, float offset)
{
    float t = clamp((progress - LEAD) / (1.0 - 2.0 * LEAD), 0.0, 1.0), s = 1.0 - t;
    vec4 basis = vec4(s * s * s, 3.0 * s * s * t, 3.0 * s * t * t, t * t * t);
    vec4 slope = vec4(-s * s, s * s - 2.0 * s * t, 2.0 * s * t - t * t, t * t);
    vec2 ahead = normalize(vec2(dot(_RailsX[rail], slope), dot(_RailsZ[rail], slope)));

    vec4 shape = _RailShapes[rail];
    float lead = shape.z * max(1.0 - (1.0 - progress) / LEAD, 0.0) - shape.x * max(1.0 - progress / LEAD, 0.0);
    vec2 at = vec2(dot(_RailsX[rail], basis), dot(_RailsZ[rail], basis)) + ahead * lead + vec2(ahead.y, -ahead.x) * offset;
    return vec3(at, shape.w * (shape.x + shape.y * t + lead) / (shape.x + shape.y + shape.z));
}

void main()
{
    int rail = int(round(uv2.x));
    bool isHidden = rail == -2 && dot(color, _HiddenCrossings) > 0.5;
    vec4 own = vec4(isHidden ? vec3(0.0) : position, 1.0);
    vec2 at = (color.r * (_Road1Matrix * own) + color.g * (_Road2Matrix * own) +
        color.b * (_Road3Matrix * own) + color.a * (_Road4Matrix * own)).xz;
    float along = uv0.y;
    if (uv1.x >= 0.0)
    {
        vec3 railed = onRail(rail, uv1.x, uv1.y);
        at = railed.xy;
        along = railed.z;
    }

    float height = groundHeight(at);
#ifdef PASS_SURFACE
    vec3 slope = vec3(height - groundHeight(at + vec2(REACH, 0)), REACH, height - groundHeight(at + vec2(0, REACH)));
#else
    vec3 slope = vec3(groundHeight(at - vec2(REACH, 0)) - groundHeight(at + vec2(REACH, 0)), 2.0 * REACH,
        groundHeight(at - vec2(0, REACH)) - groundHeight(at + vec2(0, REACH)));
#endif
    outputVertex(vec3(at.x, height + LIFT + position.y, at.y), normalize(slope), _DepthShift);
    surface.y = along;
    details.x = rail < 0 ? 0.0 : _MixedRails[rail];
}

#endif

#ifdef FRAGMENT

uniform sampler2D _SecondTex;
uniform mat4 _MainSurfaces; // per arm: the two ends of a capsule that the main atlas covers
uniform vec4 _MainRadii;    // 0 for an arm with the second atlas
uniform float _CenterRadius;
uniform vec4 _Kerb;         // U in the atlas, width

// Metres from the centre over which a road takes on the width of a narrower one. Over a long arm, a sliver of the path's surface
// would show between its asphalt and its kerb.
const float TAPER = 3.0;

// Negative on the main road's asphalt.
float beyondMainSurface()
{
    float least = 1000.0;
    for (int i = 0; i < 4; i++)
    {
        vec2 to = worldPosition.xz - _MainSurfaces[i].xy, axis = _MainSurfaces[i].zw - _MainSurfaces[i].xy;
        float outwards = clamp(dot(to, axis) / max(dot(axis, axis), 1e-4), 0.0, 1.0);
        float radius = mix(_CenterRadius, _MainRadii[i], min(outwards * length(axis) / TAPER, 1.0));
        if (_MainRadii[i] > 0.0) least = min(least, length(to - axis * outwards) - radius);
    }
    return least;
}

void main()
{
    vec3 atlasColor = readAtlas(_MainTex);
    if (_MixedRails != vec4(0.0))
    {
        // Across the mouth of a path the kerb is dropped flush with the asphalt.
        float beyond = beyondMainSurface(), pixel = fwidth(beyond) + 1e-4, isMixed = step(0.5, details.x);
        vec3 kerb = textureLod(_MainTex, vec2(_Kerb.x, 0.0), 0.0).rgb;
        atlasColor = mix(atlasColor, kerb, isMixed * clamp((beyond + _Kerb.y) / pixel + 0.5, 0.0, 1.0));
        atlasColor = mix(atlasColor, readAtlas(_SecondTex), isMixed * clamp(beyond / pixel + 0.5, 0.0, 1.0));
    }

    // The walls of kerbs turn with their rails, so their normals come from the finished triangle.
    vec3 face = normalize(cross(dFdx(worldPosition), dFdy(worldPosition)));
    face *= sign(dot(face, cameraPosition - worldPosition));
    outputRoad(atlasColor, abs(face.y) < 0.3 ? face : normalize(worldNormal));
}

#endif
