//! shader KerfuffleZoo/Stuff/Plush
#include "stuff"

#ifdef PATTERN
void pattern(inout Look look) {
    float nap = speckle(0.26), tufts = speckle(0.06);
    // Seams run along the edges of a cushion, and down the front and back of a ball.
    float from = kind == SKIN ? abs(abs(spot.x) - halfSize.x * 0.5) * cos(spot.y / halfSize.y * 1.45) : edge;
    float large = step(kind == SKIN ? 0.75 : 0.2, narrowest());
    if (kind == SKIN) {
        along = spot.y;
        halfAlong = halfSize.y;
    }
    float pinch = dome(min(from / 0.09, 1.0), 1.0) * large, stitch = line(fromMark(0.17), 0.028) * inside(from - 0.05) * large;
    look.base *= (1.0 + nap * 0.26 + tufts * 0.42) * (1.0 - 0.16 * pinch) * (1.0 - 0.3 * line(from, 0.022) * large);
    look.base *= 1.0 - 0.42 * stitch;
    look.height = nap * 0.03 + tufts * 0.016 - pinch * pinch * 0.018 * seen(0.1);
    look.fuzz = 1.25;
    look.soft = 1.0;
}
#endif
