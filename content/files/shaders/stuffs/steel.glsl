//! shader KerfuffleZoo/Stuff/Steel
#include "stuff"

#ifdef PATTERN
void pattern(inout Look look) {
    look.base *= 1.0 + threads(vec2(place.x * 1.2, (place.y + place.z * 0.83) * 30.0)) * 0.14 * seen(0.05);
    look.height = noise(place * 0.9) * 0.04;
    look.shine = 1.0;
    look.polish = 0.85;
    look.metal = 1.0;
}
#endif
