//! shader Toybox/Smooth
#include "full"

#ifdef FRAGMENT
float bright(vec2 at) { return dot(texture(source, at).rgb, vec3(0.3, 0.55, 0.15)); }

// Antialiasing: finds the edge that runs through a pixel, follows it to both ends, and blends across it by the distance to the
// nearer end.
float near(ivec2 off) { return dot(texelFetch(source, clamp(ivec2(gl_FragCoord.xy) + off, ivec2(0), ivec2(screen.xy) - 1), 0).rgb, vec3(0.3, 0.55, 0.15)); }
void main() {
    vec2 pixel = screen.zw;
    vec3 here = texelFetch(source, ivec2(gl_FragCoord.xy), 0).rgb;
    float m = dot(here, vec3(0.3, 0.55, 0.15));
    float n = near(ivec2(0, 1)), s = near(ivec2(0, -1));
    float e = near(ivec2(1, 0)), w = near(ivec2(-1, 0));
    float most = max(m, max(max(n, s), max(e, w))), least = min(m, min(min(n, s), min(e, w)));
    bool calm = most - least < max(0.04, most * 0.1);
    float ne = near(ivec2(1, 1)), sw = near(ivec2(-1, -1));
    float nw = near(ivec2(-1, 1)), se = near(ivec2(1, -1));
    float level = abs(nw + ne - 2.0 * n) + 2.0 * abs(w + e - 2.0 * m) + abs(sw + se - 2.0 * s);
    float steep = abs(nw + sw - 2.0 * w) + 2.0 * abs(n + s - 2.0 * m) + abs(ne + se - 2.0 * e);
    bool across = steep >= level;
    vec2 over = across ? vec2(0.0, pixel.y) : vec2(pixel.x, 0.0);
    vec2 along = across ? vec2(pixel.x, 0.0) : vec2(0.0, pixel.y);
    float a = across ? n : e, b = across ? s : w;
    if (abs(b - m) > abs(a - m)) {
        over = -over;
        a = b;
    }
    float edge = (a + m) * 0.5, rise = abs(a - m) * 0.25;
    vec2 middle = place + over * 0.5;
    float left = 0.0, right = 0.0, endLeft = 0.0, endRight = 0.0;
    bool doneLeft = false, doneRight = false;
    // Most pixels lie on no edge. They take no steps at all, which helps even where branches cost as much as what they skip.
    int steps = calm ? 0 : 8;
    for (int i = 0; i < steps; i++) {
        float stride = i < 4 ? 1.0 : i < 6 ? 2.0 : 4.0;
        if (!doneLeft) {
            left += stride;
            endLeft = bright(middle - along * left) - edge;
            doneLeft = abs(endLeft) >= rise;
        }
        if (!doneRight) {
            right += stride;
            endRight = bright(middle + along * right) - edge;
            doneRight = abs(endRight) >= rise;
        }
        if (doneLeft && doneRight) break;
    }
    result = vec4(here, 1.0);
    if (calm) return;
    float end = left < right ? endLeft : endRight;
    float shift = (end < 0.0) != (m - edge < 0.0) ? 0.5 - min(left, right) / (left + right) : 0.0;
    // Single bright or dark pixels have no edge to follow.
    float speck = clamp(abs((2.0 * (n + s + e + w) + ne + nw + se + sw) / 12.0 - m) / (most - least), 0.0, 1.0);
    speck = speck * speck * (3.0 - 2.0 * speck);
    result.rgb = texture(source, place + over * max(shift, speck * speck * 0.6)).rgb;
}
#endif
