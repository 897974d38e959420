// What all toy stuffs share. A stuff's shader includes this and writes "pattern", which says what its surface is like at a pixel.
//! queue 2000
//! depths shape
//! keywords _SURFACE_TYPE_TRANSPARENT _PATTERN _PICTURE
//! state _Surface 0, _Blend 0, _SrcBlend 1, _DstBlend 0, _ZWrite 1, _Cull 2
#define OWN_COORDINATES
#include "surface"

uniform vec4 _BaseColor; // colour 1 1 1 1
uniform vec4 _EmissionColor; // colour 0 0 0 1
uniform float _Scale; // 1
uniform float _Glow; // 0
uniform sampler2D _Fibres;

#if defined(FRAGMENT) && defined(DEPTH_ONLY)
void main() { result = vec4(1.0); }
#elif defined(FRAGMENT)
#define PATTERN
#include "noise"

// The smallest cells of noise, in metres.
#ifdef COARSE
const float FINEST = 0.2;
#else
const float FINEST = 0.0;
#endif
const float TURN = 6.2831853;
const int FREE = 0, RECTANGLE = 1, DISC = 2, BAND = 3, SKIN = 4;
const int TOP = 1, BOTTOM = 2, FRONT = 4, BACK = 8;

// The pixel in its piece, in metres of the pattern.
vec3 place = vec3(0.0);
// The same in a grid that no face lies along.
vec3 askew = vec3(0.0);
vec2 spot = vec2(0.0), halfSize = vec2(0.0);
int kind = FREE, side = 0;
float pixel = 1.0;
// How far the nearest edge is, and the way along it from its middle, of half its length.
float edge = 0.0, along = 0.0, halfAlong = 0.0;

struct Look {
    vec3 base;      // comes in as the dye with its print
    float ink;      // how much of that is print
    float height;   // in metres, for the light alone
    float shine;    // how much it mirrors, 0 to 1
    float polish;   // how sharply, 0 to 1
    float metal;
    float fuzz;     // fibres that catch the light at the rim
    float soft;     // light runs on past the lit side
    float through;  // light from behind
    float alpha;
};

void pattern(inout Look look);

// 1 while a detail of this size covers several pixels, 0 once it would shimmer.
float seen(float size) { return clamp(size / pixel * 0.45 - 0.8, 0.0, 1.0); }
// Covers what has a distance below 0.
float inside(float distance) { return clamp(0.5 - distance / pixel, 0.0, 1.0); }
// Covers a line round a distance of 0; from afar it gets paler, not thinner.
float line(float distance, float width) { return inside(abs(distance) - max(width, pixel) * 0.5) * min(width / pixel, 1.0); }
// A dome's height over a distance from its middle, 1 to 0.
float dome(float distance, float radius) { return max(1.0 - distance * distance / (radius * radius), 0.0); }
// The length nearest to one that is wished for which goes into a span evenly.
float fitted(float wish, float halfSpan) { return halfSpan > 0.0 ? 2.0 * halfSpan / max(round(2.0 * halfSpan / wish), 1.0) : wish; }
// The way from the nearest of marks that stand evenly along the nearest edge.
float fromMark(float apart) {
    apart = fitted(apart, halfAlong);
    return (fract((along + halfAlong) / apart) - 0.5) * apart;
}
// Noise round 0 in cells of a size, gone where it would shimmer.
float speckle(float size) {
    float shown = size < FINEST ? 0.0 : seen(size * 1.5);
    if (shown == 0.0) return 0.0;
    return (noise(askew / size) - 0.5) * shown;
}
// Noise round 0 in a grid of its own, for threads.
float threads(vec2 at) { return FINEST > 0.0 ? 0.0 : noise(at) - 0.5; }
// Loose fibres round 0, from a texture whose texels are of a size.
float fibres(float size) { return size < FINEST ? 0.0 : texture(_Fibres, (kind == FREE ? place.xz + place.y : spot) / (size * 128.0)).r - 0.5; }
bool slender() { return kind >= BAND && halfSize.y > halfSize.x * 0.75; }
bool ball() { return kind == SKIN && !slender(); }
float narrowest() { return min(halfSize.x, halfSize.y); }
float brightness(vec3 c) { return dot(c, vec3(0.3, 0.55, 0.15)); }
// A thread that shows on this cloth.
vec3 threadOn(vec3 cloth) { return brightness(cloth) > 0.45 ? cloth * vec3(0.42, 0.27, 0.22) : mix(cloth, vec3(0.78, 0.7, 0.55), 0.8); }

#include "print"

void locate() {
    place = own / _Scale;
    askew = place.yzx + place.zxy * 0.35;
    spot = ownSpot / _Scale;
    halfSize = ownFace.xy / _Scale;
    kind = int(ownFace.z + 0.5) & 7;
    side = int(ownFace.z + 0.5) >> 3;
    vec3 x = dFdx(place), y = dFdy(place);
    pixel = sqrt(max(max(dot(x, x), dot(y, y)), 1e-9));

    vec2 left = halfSize - abs(spot);
    bool upright = kind == RECTANGLE && left.x < left.y;
    edge = kind == FREE || kind == SKIN ? 1e3 : upright ? left.x : left.y;
    along = upright ? spot.y : spot.x;
    halfAlong = upright ? halfSize.y : halfSize.x;
    if (kind == DISC) {
        edge = halfSize.x - length(spot);
        along = atan(spot.y, spot.x) * halfSize.x;
        halfAlong = halfSize.x * TURN / 2.0;
    }
}

vec3 bumped(vec3 n, float height) {
#ifdef COARSE
    return n;
#else
    vec3 x = dFdx(position), y = dFdy(position), a = cross(y, n), b = cross(n, x);
    float area = dot(x, a);
    return normalize(n * max(abs(area), 1e-14) - (a * dFdx(height) + b * dFdy(height)) * sign(area));
#endif
}

// What a light gives to the eye, apart from its colour.
vec3 lightFrom(vec3 towards, vec3 n, vec3 view, Look look, vec3 mirror) {
    float across = dot(n, towards), wrap = 0.1 + 0.4 * look.soft;
    vec3 light = look.base * (1.0 - 0.6 * look.metal) * max(across + wrap, 0.0) / (1.0 + wrap);
    if (look.shine == 0.0) return light;
    float tight = exp2(3.0 + 6.0 * look.polish), spotted = max(dot(n, normalize(towards + view)), 0.0);
    float glint = spotted / (tight - tight * spotted + spotted);
    return light + mix(vec3(1.0), mirror, look.metal) * glint * glint * look.shine * (0.25 + 1.6 * look.polish * look.polish) * clamp(across * 4.0, 0.0, 1.0);
}

void main() {
    locate();
    Look look = Look(_BaseColor.rgb * colour.rgb, 0.0, 0.0, 0.0, 0.0, 0.0, 0.0, 0.0, 0.0, colour.a);
#if defined(_PATTERN) || defined(_PICTURE)
    vec4 print = printed();
    look.base = mix(look.base, print.rgb * _BaseColor.rgb, print.a);
    look.ink = print.a;
#endif
    pattern(look);

    vec3 plain = normalize(normal), n = bumped(plain, look.height * _Scale), view = normalize(eye.xyz - position);
    float open = openness(plain), grazing = 1.0 - clamp(dot(n, view), 0.0, 1.0);
    vec3 sun = sunColour.rgb * (sunlight(plain) * mix(0.45, 1.0, open)), around = ambient(n) * mix(0.12, 1.0, open);
    vec3 mirror = look.base * 1.3 + 0.1;
    vec3 light = sun * lightFrom(sunDirection.xyz, n, view, look, mirror) + look.base * around * (1.0 - 0.5 * look.metal);
    vec3 arriving = around + sun * 0.25;
    light += look.base * sqrt(look.base) * sunColour.rgb * (look.through * (0.25 + max(-dot(n, sunDirection.xyz), 0.0)));
#ifdef LAMPS
    for (int i = 0; i < lightCount; i++) {
        vec3 towards;
        vec3 lamp = lampLight(i, plain, towards);
        if (lamp == vec3(0.0)) continue;
        light += lamp * (lightFrom(towards, n, view, look, mirror) + look.base * look.through * max(-dot(n, towards), 0.0));
        arriving += lamp * 0.2;
    }
#endif
    if (look.shine > 0.0) {
        // Toys stand in rooms: bright windows slide over whatever is polished.
        vec3 ray = reflect(-view, n);
        float blur = 0.08 + 0.5 * (1.0 - look.polish), round_ = ray.x * inversesqrt(dot(ray.xz, ray.xz) + 1e-4);
        float window = smoothstep(-blur, blur, abs(fract(round_ * 0.62 + 0.26) - 0.5) * 2.0 - 0.62);
        window *= smoothstep(-blur, blur, 0.62 - abs(ray.y - 0.12));
        vec3 room = mirrored(ray);
        room = mix(mix(room, vec3(brightness(room)), 0.5), vec3(brightness(ambientSky.rgb) * shadowSizes.w * 2.8), window * look.polish);
        float steep = grazing * grazing;
        light += room * mix(vec3(look.shine * (0.11 + 0.5 * steep * steep)), mirror * 0.8, look.metal) * open;
    }
    light += (look.base * 0.78 + vec3(0.22, 0.211, 0.198)) * arriving * (look.fuzz * grazing * grazing * grazing);
    polished = vec4(mix(vec3(0.04), mirror, look.metal), look.shine * look.polish);
    result = finish(light + look.base * _Glow + _EmissionColor.rgb, look.alpha * _BaseColor.a);
}
#endif
