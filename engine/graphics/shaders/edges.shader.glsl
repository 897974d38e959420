//! shader Toybox/Edges
#include "full"

uniform float _Threshold; // 0.1

#ifdef FRAGMENT
vec3 colourAt(int x, int y) { return texelFetch(source, clamp(ivec2(gl_FragCoord.xy) + ivec2(x, y), ivec2(0), ivec2(screen.xy) - 1), 0).rgb; }

float contrast(vec3 a, vec3 b) {
    vec3 apart = abs(a - b);
    return max(apart.r, max(apart.g, apart.b));
}

// Writes the contrast with the pixel on the left into red, and with the one below into green.
void main() {
    vec3 here = colourAt(0, 0), left = colourAt(-1, 0), below = colourAt(0, -1);
    vec2 own = vec2(contrast(here, left), contrast(here, below));
    vec2 edges = step(_Threshold, own);
    result = vec4(0.0);
    if (edges == vec2(0.0)) return;
    vec2 beside = max(vec2(contrast(here, colourAt(1, 0)), contrast(here, colourAt(0, 1))),
        vec2(contrast(left, colourAt(-2, 0)), contrast(below, colourAt(0, -2))));
    // Beside a much stronger edge only that one is seen.
    vec2 most = max(own, beside);
    result.rg = own * edges * step(max(most.x, most.y), own * 2.0);
}
#endif
