//! shader KerfuffleZoo/Stuff/Planks
#include "stuff"

#ifdef PATTERN
#include "grain"

void pattern(inout Look look) {
    // Boards run along the longer side of a face, and end at staggered joints.
    bool lying = halfSize.x >= halfSize.y;
    vec2 at = lying ? spot : spot.yx, halves = lying ? halfSize : halfSize.yx;
    float wide = fitted(1.0, halves.y), row = (at.y + halves.y) / wide;
    float run = at.x / 7.0 + floor(row) * 0.382 + 0.2, board = hash(vec2(floor(row), floor(run)) + 7.0);
    float across = (fract(row) - 0.5) * wide, toEnd = (0.5 - abs(fract(run) - 0.5)) * 7.0;
    float gap = min(wide * 0.5 - abs(across), toEnd);
    grain(look, vec3(at.x + board * 40.0, across + board - 0.5, 0.35 + board * 0.3), min(edge, gap + 0.035));
    float nail = inside(length(vec2(toEnd - 0.22, abs(across) - wide * 0.24)) - 0.035);
    look.base *= (0.91 + board * 0.18) * (1.0 - 0.6 * max(line(gap, 0.035), nail));
    look.height = -dome(gap, 0.06) * 0.01 * seen(0.06);
}
#endif
