//! shader KerfuffleZoo/Stuff/Tin
#include "stuff"

#ifdef PATTERN
void pattern(inout Look look) {
    float roll = min(0.1, narrowest() * 0.3) + 1e-4, rim = inside(edge - roll);
    float riveted = step(0.24, narrowest()), dent = noise(place * 1.1);
    // A tin ball is two halves, pressed together.
    float from = ball() ? abs(spot.y) + 0.07 : edge, toRivet = length(vec2(fromMark(0.55), from - 0.23));
    if (ball()) rim = inside(from - 0.11) * riveted;
    // Two rows share the rivet in their corner.
    if (kind == RECTANGLE && halfAlong - abs(along) < 0.5) toRivet = length(halfSize - abs(spot) - 0.23);
    float rivet = inside(toRivet - 0.05) * riveted;

    vec2 slanted = vec2(spot.x + spot.y * 0.55, spot.y - spot.x * 0.55 + dent * 0.35) + place.x * vec2(0.0, 0.03);
    vec2 cell = floor(slanted * vec2(0.9, 3.0)), within = fract(slanted * vec2(0.9, 3.0)) - 0.5;
    float luck = hash(cell + 3.0);
    float scratch = line((within.y + within.x * (luck * 9.0 - 0.7)) / 3.0, 0.022 * dome(within.x, 0.4)) * step(luck, 0.15);
    float bare = max(max(rim, rivet), scratch * 0.9);
    float groove = max(line(from - roll - 0.012, 0.024), line(toRivet - 0.06, 0.02) * riveted);
    look.base = mix(look.base, vec3(0.56, 0.57, 0.58), bare) * (1.0 - 0.5 * groove);
    look.height = dent * 0.035 + (dome(edge - roll * 0.4, roll * 0.6) * 0.014 + dome(toRivet, 0.055) * 0.02 * riveted) * seen(0.07);
    look.shine = 1.0;
    look.polish = 0.9;
    look.metal = 0.22 + 0.6 * bare;
}
#endif
