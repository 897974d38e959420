//! shader Toybox/Occlusion
#include "full"

#ifdef FRAGMENT
const float reach = 1.0, strength = 4.0; // metres; how dark a corner gets

// The exact position of a pixel's surface: depths interpolated between pixels would bend flat ground.
vec3 exactAt(vec2 at) { return pointAt((floor(at * screen.xy + 0.25) + 0.5) * screen.zw); }

// Writes the share of the sky that is not hidden by near things, and the distance of the surface.
void main() {
    float along = alongAt(place);
    vec3 here = exactAt(place);
    vec3 x = dFdx(here), y = dFdy(here);
    vec3 n = normalize(cross(y, x));
    // Across an outline the neighbouring pixels belong to something else, and say nothing about the surface.
    float whole = 1.0 - smoothstep(0.03, 0.06, max(length(x), length(y)) / along);

    vec2 size = reach / (along * vec2(length(corners[1].xyz - corners[0].xyz), length(corners[2].xyz - corners[0].xyz)));
    size = min(size, vec2(0.25));
    ivec2 cell = ivec2(gl_FragCoord.xy) & 3;
    int number = cell.x * 4 + cell.y; // the sixteen pixels of a cell look in other directions and at other distances
    float square = reach * reach, hidden = 0.0, level = 0.01 + 0.003 * along;
    for (int i = 0; i < 6; i++) {
        float turn = float(i) * 1.0472 + float(number) * 0.0654, far = (float((i * 5 + number * 7) % 6) + 0.5) / 6.0;
        vec3 way = exactAt(place + vec2(cos(turn), sin(turn)) * size * far) - here;
        float away = dot(way, way);
        hidden += max(1.0 - away / square, 0.0) * max(dot(way, n) - level, 0.0) * inversesqrt(away + 0.0004);
    }
    result = vec4(max(1.0 - hidden * whole * strength / 6.0, 0.0), along, 0.0, 1.0);
}
#endif
