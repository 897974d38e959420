//! shader KerfuffleZoo/Stuff/Rubber
#include "stuff"

#ifdef PATTERN
void pattern(inout Look look) {
    float apart = fitted(0.17, halfSize.x);
    vec2 at = (spot + halfSize) / apart;
    at.x += floor(at.y) * 0.5;
    float seam = side > BOTTOM && kind != FREE && !slender() ? abs(spot.y) : 1.0;
    float pimple = dome(length(fract(at) - 0.5), 0.36) * seen(0.1) * smoothstep(0.1, 0.16, min(edge, seam + 0.04));
    look.base *= (0.94 + pimple * 0.14 + speckle(0.5) * 0.1) * (1.0 - 0.45 * line(seam, 0.035));
    look.height = pimple * 0.011;
    look.shine = 0.22;
    look.polish = 0.08;
    look.fuzz = 0.12;
}
#endif
