//! shader KerfuffleZoo/Stuff/Cotton
#include "stuff"

#ifdef PATTERN
void pattern(inout Look look) {
    float puffs = speckle(0.5), wisps = speckle(0.11);
    look.base *= 1.0 + puffs * 0.08 + wisps * 0.08;
    look.height = puffs * 0.07 + wisps * 0.02;
    look.fuzz = 0.9;
    look.soft = 2.0;
    look.through = 0.04;
}
#endif
