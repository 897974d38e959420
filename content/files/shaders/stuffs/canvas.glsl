//! shader KerfuffleZoo/Stuff/Canvas
#include "stuff"

#ifdef PATTERN
void pattern(inout Look look) {
    vec2 wave = abs(fract(spot / 0.13) - 0.5) * 4.0 - 1.0;
    float weave = wave.x * wave.y * seen(0.075);
    float slubs = (threads(spot * vec2(1.5, 17.0)) + threads(spot * vec2(17.0, 1.5))) * seen(0.08);
    float hem = min(0.17, narrowest() * 0.5), hemmed = step(0.1, narrowest());
    look.base *= (1.0 + weave * 0.2 + slubs * 0.15) * (1.0 - 0.12 * inside(edge - hem - 0.04) * hemmed);
    look.base = mix(look.base, threadOn(look.base), line(edge - hem, 0.03) * inside(abs(fromMark(0.24)) - 0.075) * hemmed);
    look.height = weave * 0.003;
    look.fuzz = 0.3;
    look.soft = 0.4;
    look.through = 0.06;
}
#endif
