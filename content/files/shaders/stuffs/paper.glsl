//! shader KerfuffleZoo/Stuff/Paper
#include "stuff"

#ifdef PATTERN
void pattern(inout Look look) {
    // Folded across both ways and once on the slant, and crumpled a little besides.
    vec2 panel = vec2(fitted(1.1, halfSize.x), fitted(1.1, halfSize.y)), at = (spot + halfSize) / panel;
    vec3 folds = abs(fract(vec3(at, at.x + at.y) * 0.5) - 0.5) * 2.0;
    vec2 crumple = abs(fract(vec2(dot(spot, vec2(0.83, -0.41)), dot(spot, vec2(-0.27, 0.67))) + place.x * 0.1) - 0.5);
    vec3 toFold = min(folds, 1.0 - folds);
    look.base *= (1.0 + speckle(0.03) * 0.07) * (1.0 - 0.14 * line(min(min(toFold.x, toFold.y), toFold.z * 0.7), 0.018));
    look.height = (dot(folds, vec3(0.1, 0.085, 0.05)) + abs(crumple.x - crumple.y) * 0.05) * seen(0.5);
    look.soft = 0.2;
    look.through = 0.2;
}
#endif
