// Wool: a strand is 1 along its back and 0 in the gap to the next.
void wool(inout Look look, float strand, float size) {
    float shown = seen(size * 1.1);
    look.base *= mix(0.92, 0.5 + 0.62 * strand, shown) * (1.0 + fibres(0.03) * 0.45);
    look.height = strand * size * 0.22 * shown;
    look.fuzz = 0.8;
    look.soft = 0.8;
}

// Columns of stitches like the letter V.
void knit(inout Look look) {
    float wide = fitted(0.3, halfSize.x);
    float x = abs(fract((spot.x + halfSize.x) / wide) - 0.5) * 2.0;
    float y = fract(spot.y / 0.19 - x * 0.95) * 2.0 - 1.0;
    wool(look, sqrt(dome(x - 0.5, 0.54) * dome(y, 1.08)), 0.13);
}
