// The surface of felt, for the stuffs that are made of it.
#ifdef PATTERN
void pattern(inout Look look) {
    float mottle = speckle(0.3);
    look.base *= 1.0 + mottle * 0.2 + fibres(0.03) * 0.3;

    // Blanket stitches reach in from each edge; a ball has them round its middle.
    float reach = min(0.2, narrowest() * 0.55), from = ball() ? abs(spot.y) * 1.6 : edge;
    float stitch = max(line(fromMark(0.26), 0.04) * inside(from - reach), line(from - 0.02, 0.035)) * step(0.06, narrowest());
    look.base = mix(look.base * (1.0 - 0.16 * dome(from, reach * 1.3 + 1e-4)), threadOn(look.base), stitch);
    look.height = mottle * 0.014;
    look.fuzz = 0.75;
    look.soft = 0.7;
}
#endif
