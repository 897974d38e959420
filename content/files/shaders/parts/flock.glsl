// Flocked vinyl: no highlight, shade that deepens the hue instead of greying it, a pale rim, and a cub's marks.
//! depths shape
#define SECOND_COORDINATES
#include "surface"

uniform vec4 _BaseColor; // colour 1 1 1 1
uniform vec4 _EmissionColor; // colour 0 0 0 1

#if defined(FRAGMENT) && !defined(DEPTH_ONLY)
#include "markings"

float hash(vec3 p) {
    p = fract(p * 0.1031);
    p += dot(p, p.zyx + 31.32);
    return fract((p.x + p.y) * p.z);
}

float strongest(vec3 c) { return max(max(c.r, c.g), max(c.b, 0.01)); }
vec3 greyed(vec3 c, float share) { return mix(c, vec3(dot(c, vec3(0.333))), share); }

void main() {
    int marking = int(round(coordinates2.y));
    vec3 place = vec3(coordinates, coordinates2.x);
    float pixel = length(fwidth(place));
    vec3 crew = toDisplay(_BaseColor.rgb);
    Marks marks = paint(marking, place, pixel, crew);
    vec3 base = marking >= BEAD ? colour.rgb : toLight(dye(crew, marks)) * colour.rgb;
    vec3 deep = base * mix(vec3(1.0), base / strongest(base), 0.75);

    vec3 n = normalize(normal);
    vec3 view = normalize(eye.xyz - position);
    float facing = clamp(dot(n, view), 0.0, 1.0);
    float across = dot(n, sunDirection.xyz);
    float shade = sunlight(n);
    float lit = smoothstep(-0.45, 1.0, across) * mix(1.0, mix(0.3, 1.0, shade), smoothstep(-0.3, 0.35, across));
    vec3 direct = greyed(sunColour.rgb, 0.6) * lit;
#ifdef LAMPS
    for (int i = 0; i < lightCount; i++) {
        vec3 towards;
        vec3 lamp = lampLight(i, n, towards);
        direct += greyed(lamp, 0.3) * smoothstep(-0.45, 1.0, dot(n, towards)) * 1.25;
    }
#endif
    vec3 around = greyed(ambient(n), 0.7);
    vec3 light = base * direct * 0.72 + mix(deep, base, lit) * around * (1.15 + 0.25 * facing + 0.35 * marks.pale * (1.0 - lit));
    light *= mix(vec3(1.0), deep / strongest(deep) * 0.35 + 0.3, marks.nook);

    if (marking == BEAD) {
        float glint = pow(max(dot(n, normalize(sunDirection.xyz + view)), 0.0), 40.0);
        light += mirrored(reflect(-view, n)) * 0.03 + sunColour.rgb * shade * glint * 0.08;
    } else if (marking == THREAD) {
        light = max(light, base * 0.7);
    } else {
        // Short fibres catch the light where one looks along them.
        float rim = pow(1.0 - facing, 2.3) * (1.0 - marks.nook) * (0.65 + 0.35 * n.y);
        light += mix(base, vec3(1.0, 0.95, 0.9), 0.06 + 0.2 * sqrt(strongest(base))) * rim * (around + direct * 0.42);
        light *= 1.0 + (hash(floor(place * 330.0)) - 0.5) * 0.17 * smoothstep(0.012, 0.003, pixel) * sign(pixel);
    }
    result = finish(light + _EmissionColor.rgb, _BaseColor.a * colour.a);
}
#elif defined(FRAGMENT)
void main() { result = vec4(1.0); }
#endif
