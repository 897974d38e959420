//! shader KerfuffleZoo/Stuff/Ice
#include "stuff"

#ifdef PATTERN
void pattern(inout Look look) {
    // Cracks and bubbles lie below the surface, so they slide as the eye moves. The cracks are flat sheets, which show in stretches.
    vec3 below = place - normalize(eye.xyz - position) * 0.25;
    float deep = noise(below * 1.1), shown = smoothstep(0.42, 0.62, deep);
    vec2 sheets = fract(vec2(dot(below, vec3(0.5, 0.31, -0.42)), dot(below, vec3(-0.33, 0.52, 0.47))) + deep * 0.12) - 0.5;
    float crack = line(sheets.x * 1.4, 0.025) + dome(sheets.x - 0.07, 0.07) * 0.25, other = line(sheets.y * 1.3, 0.02);
    float bubbles = smoothstep(0.86, 0.93, noise(below * 9.0)) * seen(0.08);
    float frost = max(dome(edge, 0.17) * (0.65 + speckle(0.04) * 0.5), max(max(crack * shown, other * (1.0 - shown)), bubbles) * 0.7);
    look.base = mix(look.base * mix(vec3(0.42, 0.66, 0.8), vec3(0.88), deep), vec3(0.7, 0.77, 0.8), frost);
    look.height = noise(place * 1.4) * 0.05;
    look.shine = 1.0 - frost * 0.6;
    look.polish = 0.9;
    look.soft = 1.0;
    look.through = 0.06;
    look.fuzz = 0.5;
}
#endif
