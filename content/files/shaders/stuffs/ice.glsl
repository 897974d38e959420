//! shader KerfuffleZoo/Stuff/Ice
#include "stuff"

#ifdef PATTERN
void pattern(inout Look look) {
    // The cracks lie below the surface, so they slide as the eye moves.
    vec3 view = normalize(eye.xyz - position);
    float deep = noise(place * 0.9 - view * 0.5), crack = line(deep - 0.5, 0.018) * smoothstep(0.35, 0.7, noise(place * 0.7 + 9.0));
    float frost = max(dome(edge, 0.3) * (0.75 + speckle(0.06)), crack * 0.8);
    look.base = mix(look.base * mix(vec3(0.6, 0.8, 0.95), vec3(1.0), deep), vec3(0.76, 0.82, 0.86), frost);
    look.height = deep * 0.04;
    look.shine = 1.0 - frost * 0.6;
    look.polish = 0.85;
    look.soft = 1.5;
    look.through = 0.12;
    look.fuzz = 0.4;
}
#endif
