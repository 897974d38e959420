//! shader KerfuffleZoo/Stuff/Sand
#include "stuff"

#ifdef PATTERN
void pattern(inout Look look) {
    float pats = speckle(0.7), grains = speckle(0.028), crumbs = smoothstep(0.25, 0.4, speckle(0.09));
    look.base *= 1.0 + pats * 0.16 + grains * 0.5 - crumbs * 0.2;
    look.height = pats * 0.12 + crumbs * 0.005;
    look.soft = 0.3;
}
#endif
