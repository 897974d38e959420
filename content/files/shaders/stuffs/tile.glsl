//! shader KerfuffleZoo/Stuff/Tile
#include "stuff"

#ifdef PATTERN
void pattern(inout Look look) {
    vec2 size = vec2(fitted(0.8, halfSize.x), fitted(0.8, halfSize.y)), at = (spot + halfSize) / size;
    vec2 left = (0.5 - abs(fract(at) - 0.5)) * size;
    float luck = hash(floor(at) + float(side)), from = min(left.x, left.y) - length(max(0.09 - left, 0.0)) * 0.1;
    float grout = line(max(from, 0.0), 0.055), rounded = dome(max(from, 0.0), 0.11);
    look.base = mix(look.base * (0.92 + luck * 0.16 - rounded * 0.14), vec3(0.66, 0.63, 0.56), grout);
    // No two tiles lie quite level, so each mirrors something else.
    look.height = (dot(fract(at) - 0.5, vec2(luck - 0.5, fract(luck * 7.0) - 0.5)) * 0.07 * (1.0 - rounded) - rounded * rounded * 0.02) * seen(0.1);
    look.shine = 1.0 - grout;
    look.polish = 0.85;
}
#endif
