//! shader KerfuffleZoo/Stuff/China
#include "stuff"

#ifdef PATTERN
void pattern(inout Look look) {
    look.height = noise(place * 1.3) * 0.025;
    look.shine = 1.0;
    look.polish = 0.85;
    look.soft = 0.4;
}
#endif
