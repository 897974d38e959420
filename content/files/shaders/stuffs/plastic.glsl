//! shader KerfuffleZoo/Stuff/Plastic
#include "stuff"

#ifdef PATTERN
void pattern(inout Look look) {
    // The two halves of the mould met half way up, and the plastic came in at the top.
    float from = slender() ? abs(abs(spot.x) - halfSize.x * 0.5) : side > BOTTOM ? spot.y : length(spot) - min(0.09, narrowest() * 0.2);
    float seam = kind == FREE ? 0.0 : 1.0;
    look.base *= 1.0 + (0.3 * line(from - 0.012, 0.018) - 0.28 * line(from + 0.008, 0.018)) * seam;
    // Wide faces sink a little as they cool, which bends what they mirror.
    vec2 share = spot / max(halfSize, 1e-3);
    look.height = kind == RECTANGLE ? -(1.0 - share.x * share.x) * (1.0 - share.y * share.y) * narrowest() * 0.05 : 0.0;
    look.shine = 0.7;
    look.polish = 0.6;
    look.soft = 0.6;
    look.through = 0.04;
}
#endif
