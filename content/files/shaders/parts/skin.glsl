// What the special skins share: a place on the figure for patterns, the cub's marks, and the light that vinyl would get.
#define SECOND_COORDINATES
#include "surface"

#if defined(FRAGMENT) && defined(DEPTH_ONLY)
void main() { result = vec4(1.0); }
#elif defined(FRAGMENT)
#define SHADED
#include "markings"

// In the space in which the piece was modelled, so that a pattern moves with it.
vec3 piecePlace() { return vec3(coordinates, coordinates2.x); }

Marks marksOf(vec3 crew) { return paint(int(round(coordinates2.y)), piecePlace(), length(fwidth(piecePlace())), crew); }

vec3 random(vec3 p) {
    p = fract(p * vec3(0.1031, 0.103, 0.0973));
    p += dot(p, p.yxz + 33.33);
    return fract((p.xxy + p.yxx) * p.zyx);
}

// The light of sun and lamps on a soft surface; shade is the sun's share.
vec3 directLight(vec3 n, float shade) {
    float across = dot(n, sunDirection.xyz);
    vec3 sunny = mix(sunColour.rgb, vec3(dot(sunColour.rgb, vec3(0.333))), 0.6);
    vec3 light = sunny * smoothstep(-0.45, 1.0, across) * mix(0.25, 1.0, shade);
#ifdef LAMPS
    for (int i = 0; i < lightCount; i++) {
        vec3 towards;
        vec3 lamp = lampLight(i, n, towards);
        light += lamp * smoothstep(-0.35, 1.0, dot(n, towards));
    }
#endif
    return light;
}

vec3 skyLight(vec3 n) { return mix(ambient(n), vec3(dot(ambient(n), vec3(0.333))), 0.65); }

// The sun's picture in a polished surface.
vec3 highlight(vec3 n, vec3 view, float shade, float tightness) {
    float spot = pow(max(dot(n, normalize(sunDirection.xyz + view)), 0.0), tightness);
    return sunColour.rgb * shade * smoothstep(0.15, 0.7, spot);
}
#endif
