//! shader KerfuffleZoo/Stuff/Dough
#include "stuff"

#ifdef PATTERN
void pattern(inout Look look) {
    float lumps = speckle(0.55), apart = fitted(ball() ? min(halfSize.x * 0.4, 1.05) : 1.05, halfSize.x);
    vec2 at = (spot + vec2(halfSize.x, 0.5 * apart)) / apart;
    vec4 dice = hash4(floor(at.x) + floor(at.y) * 31.0 + float(side) * 5.0 + vec4(3.0, 210.0, 430.0, 770.0));
    vec2 off = (fract(at) - 0.38 - dice.xy * 0.24) * apart, way = normalize(dice.zw - 0.5 + 1e-3);
    float thumb = length(vec2(dot(off, way), dot(off, vec2(-way.y, way.x)) * 1.35)) / apart;
    float pressed = (1.0 - smoothstep(0.1, 0.36, thumb)) * step(dice.x, 0.8) * min(narrowest() * 3.0, 1.0);
    float ridges = sin(thumb * 105.0 + lumps * 5.0) * min(pressed * 2.0, 1.0) * seen(0.06);
    look.base *= 1.0 + lumps * 0.1 - pressed * 0.1 + ridges * 0.07;
    look.height = lumps * 0.09 - pressed * 0.06 + ridges * 0.002;
    look.shine = 0.2;
    look.polish = 0.15;
    look.soft = 1.0;
    look.through = 0.04;
}
#endif
