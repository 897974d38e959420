//! shader KerfuffleZoo/Stuff/Cardboard
#include "stuff"

#ifdef PATTERN
void pattern(inout Look look) {
    // Crayon takes only on the ribs and the rough spots.
    float rough = speckle(0.035), ribs = (abs(fract(spot.x / 0.17) - 0.5) * 4.0 - 1.0) * seen(0.13);
    look.base = mix(look.base, _BaseColor.rgb * colour.rgb, look.ink * clamp(0.12 + rough * 0.9 - ribs * 0.1, 0.0, 1.0));
    look.base *= 1.0 + rough * 0.12 + ribs * 0.035 + (noise(spot * 0.9 + place.x) - 0.5) * 0.12;
    look.height = ribs * 0.003;
    look.soft = 0.2;

    const vec3 kraft = vec3(0.47, 0.29, 0.13);
    bool lying = halfSize.x >= halfSize.y;
    vec2 at = lying ? spot : spot.yx;
    float thick = narrowest();
    if (thick < 0.21 && (kind == RECTANGLE || (kind == BAND && lying))) {
        float wavelength = max(thick * 3.2, 0.12), wave = sin(at.x / wavelength * TURN) * thick * 0.62;
        float paper = max(line(at.y - wave, thick * 0.46), inside(thick * 0.72 - abs(at.y)));
        look.base = kraft * mix(0.7, mix(0.2, 1.15, paper), seen(wavelength * 0.7));
        look.height = 0.0;
    } else if (kind == BAND) {
        // A tube is wound from a strip.
        float turn = fitted(halfSize.x * 2.0, halfSize.x);
        look.base *= 1.0 - 0.4 * line((fract((spot.x + spot.y * 1.6) / turn) - 0.5) * turn * 0.53, 0.025);
    } else if (kind == RECTANGLE) {
        look.base = mix(look.base, kraft * 1.2, inside(edge - 0.035 - rough * 0.04) * 0.7);
#ifndef _PICTURE
        // Tape closes the lid and ends in teeth a little way down the two ends.
        float width = min(0.2, thick * 0.3), teeth = abs(fract(spot.x / 0.1) - 0.5) * 0.09;
        bool end = abs(dFdx(place.x)) + abs(dFdy(place.x)) < pixel * 0.02;
        float tape = side == TOP ? inside(abs(at.y) - width) : end ? inside(max(abs(spot.x) - width, halfSize.y - spot.y - 0.45 + teeth)) : 0.0;
        look.base = mix(look.base, vec3(0.62, 0.46, 0.24), tape * 0.6) * (side == TOP ? 1.0 - 0.4 * line(at.y, 0.03) : 1.0);
        look.shine = tape * 0.6;
        look.polish = 0.55;
#endif
    }
}
#endif
