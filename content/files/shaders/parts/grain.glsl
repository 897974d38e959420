// Wood, cut from a tree that grows along x. The dye is paint, thin enough for the grain, and rubbed off so far from an edge.
void grain(inout Look look, vec3 at, float fromEdge) {
    float drift = noise(at * vec3(0.4, 1.3, 1.3));
    float rings = fract(length(at.yz + at.x * 0.004 - 0.1) * 6.5 + drift * 2.1);
    float late = (smoothstep(0.35, 0.88, rings) * (1.0 - smoothstep(0.88, 1.0, rings)) - 0.33) * seen(0.11);
    float fibre = threads(vec2(at.x * 2.2, (at.y + at.z * 0.83) * 26.0));
    float worn = inside(fromEdge - 0.008 - max(drift + fibre * 0.55 - 0.48, 0.0) * 0.12) * min(narrowest() * 9.0, 1.0);
    vec3 paint = look.base;
    // Dyes in the hues of wood are stains, which show all of the grain.
    float bare = max(worn, smoothstep(0.0, 0.12, min(paint.r - paint.g, paint.g - paint.b) / (paint.r + 0.01)) * 0.9);
    look.base = mix(paint, vec3(0.62, 0.43, 0.24), worn * 0.85);
    look.base *= 1.0 - (late + fibre * 0.36 * seen(0.06) + (drift - 0.5) * 0.3) * mix(vec3(0.24), vec3(0.34, 0.45, 0.55), bare);
    look.shine = 0.3 - 0.16 * bare;
    look.polish = 0.3;
}
