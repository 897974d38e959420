//! shader KerfuffleZoo/Stuff/Yarn
#include "stuff"

#ifdef PATTERN
#include "knit"

void pattern(inout Look look) {
    float girth = halfSize.x * 2.0;
    if (slender()) {
        float ply = (spot.x / girth + spot.y / (girth * 1.25)) * 3.0;
        float fibres = abs(fract(ply * 4.0 + spot.y / girth * 3.0) - 0.5) * seen(girth * 0.06);
        wool(look, sqrt(dome(fract(ply) - 0.5, 0.51)) * (1.0 - fibres * 0.25), girth * 0.28);
    } else if (kind == SKIN) {
        // A ball is wound in three hanks, each across the one before.
        float around = spot.x / halfSize.x * TURN / 2.0, up = spot.y / halfSize.y * TURN / 4.0, radius = girth / TURN;
        vec3 way = vec3(cos(around) * cos(up), sin(up), sin(around) * cos(up));
        vec3 hanks = vec3(dot(way, vec3(0.8, 0.55, 0.24)), dot(way, vec3(-0.6, 0.75, 0.28)), way.z);
        float wide = clamp(radius * 0.14, 0.04, 0.16), band = wide * max(round(radius * 0.36 / wide), 1.0);
        hanks = abs(hanks) * radius;
        float at = hanks.x < band ? hanks.x : hanks.y < band ? hanks.y : hanks.z;
        float covered = hanks.x < band ? 1.0 : hanks.y < band ? hanks.x - band : min(hanks.x, hanks.y) - band;
        wool(look, sqrt(dome(fract(at / wide) - 0.5, 0.52)), wide);
        look.base *= 0.6 + 0.4 * smoothstep(0.0, wide, covered);
    } else {
        knit(look);
    }
}
#endif
