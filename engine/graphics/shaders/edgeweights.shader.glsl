//! shader Toybox/EdgeWeights
#include "full"

uniform float _Steps; // 8

#ifdef FRAGMENT
// Edges fainter than this belong to another outline than the one that is followed.
float faintest = 0.0;

// An edge that runs along x lies below its pixel, one along y on its left.
float contrast(ivec2 at, ivec2 along) { return dot(texelFetch(source, clamp(at, ivec2(0), ivec2(screen.xy) - 1), 0).gr, vec2(along)); }

// Where the true outline passes an end of the edge: through the middle of the stair step there, on this side or the other.
float height(ivec2 end, ivec2 along) {
    float own = contrast(end, along.yx), other = contrast(end - along.yx, along.yx);
    return max(own, other) < faintest ? 0.0 : 0.5 * (own - other) / max(own, other);
}

// A stair step is one pixel high. What goes on beyond it is a corner of the shape, which stays nearly sharp.
float rise(ivec2 end, ivec2 along) {
    float found = height(end, along);
    return contrast(end + along.yx * (found > 0.0 ? 1 : -2), along.yx) < faintest ? found : found * 0.25;
}

// The number of pixels for which the edge goes on before it fades or turns a corner; a step takes three.
int follow(ivec2 from, ivec2 along, int way) {
    int most = int(_Steps) * 3, gone = 0;
    for (; gone < most; gone++) {
        ivec2 next = from + along * way * (gone + 1);
        if (contrast(next, along) < faintest || abs(height(way > 0 ? next : next + along, along)) > 0.25) break;
    }
    return gone;
}

// The area under a line that falls from 1 at an end of the edge to 0 at its middle, from a to b.
float area(float a, float b, float middle) {
    a = min(a, middle);
    b = min(b, middle);
    return (b - a) * (1.0 - (a + b) * 0.5 / middle);
}

// The share of this pixel that belongs to the one across the edge, and the share of that one that belongs to this.
vec2 shares(ivec2 at, ivec2 along) {
    faintest = contrast(at, along) * 0.5;
    if (faintest == 0.0) return vec2(0.0);
    int before = follow(at, along, -1), after = follow(at, along, 1);
    vec2 ends = vec2(rise(at - along * before, along), rise(at + along * (after + 1), along));
    float middle = float(before + after + 1) * 0.5;
    // Only an edge that steps up at one end and down at the other is known to slope along its whole length.
    if (ends.x * ends.y >= 0.0) middle = min(middle, 2.0);
    vec2 covered = ends * vec2(area(float(before), float(before + 1), middle), area(float(after), float(after + 1), middle));
    return max(vec2(covered.x, -covered.x), 0.0) + max(vec2(covered.y, -covered.y), 0.0);
}

void main() {
    ivec2 at = ivec2(gl_FragCoord.xy);
    result = vec4(shares(at, ivec2(1, 0)), shares(at, ivec2(0, 1)));
}
#endif
