//! shader KerfuffleZoo/Surface/Current
//! queue 2900
//! state _Surface 1, _SrcBlend 5, _DstBlend 10, _ZWrite 0, _Cull 0
// Shallow running water. Its coordinates are metres from its middle line and from its source.
#include "surface"

// Half its width, how far the water has run, and how far from the source its front has come.
uniform vec4 _Flow; // 1 0 99 0

#ifdef FRAGMENT
vec2 luckOf(vec2 cell) { return fract(sin(vec2(dot(cell, vec2(12.99, 78.23)), dot(cell, vec2(39.35, 11.14)))) * 437.585); }

// The place in a cell of lanes that run at their own offsets, from -0.5 to 0.5, and that cell's luck. All repeat after 240 m.
vec4 lanes(vec2 at, vec2 size) {
    float lane = floor(at.x / size.x);
    vec2 spot = vec2(at.x / size.x, at.y / size.y + luckOf(vec2(lane, 3.0)).x * 7.0);
    return vec4(fract(spot) - 0.5, luckOf(vec2(lane, mod(floor(spot.y), 240.0 / size.y))));
}

void main() {
    vec2 at = vec2(coordinates.x + 0.05 * sin(coordinates.y * 2.3 + clock.x * 3.0), coordinates.y - _Flow.y);
    float steep = 1.0 - abs(normalize(normal).y);
    float front = _Flow.z - coordinates.y + 0.3 * sin(coordinates.x * 4.0);
    if (front < 0.0) discard;

    // Streaks are round at their heads and thin behind, and bows of foam bulge downstream: a still shows which way it runs.
    vec4 streak = lanes(at, vec2(0.25, 2.0));
    float girth = 0.3 * smoothstep(-0.45, 0.3, streak.y) * sqrt(clamp((0.42 - streak.y) * 12.0, 0.0, 1.0));
    float foam = smoothstep(0.0, 0.1, girth - abs(streak.x)) * step(streak.z, 0.4 + steep * 0.5) * 0.8;
    vec4 bow = lanes(at + vec2(1.0, 0.0), vec2(2.0, 2.4));
    float bend = bow.y + abs(bow.x) * 0.45 + bow.x * bow.x * 0.6;
    foam = max(foam, smoothstep(0.0, 0.02, 0.055 - abs(bow.x) * 0.14 - abs(bend - 0.2)));
    float shore = _Flow.x - abs(coordinates.x) - 0.03 * (1.0 + sin(at.y * 5.236));
    foam = max(foam, max(1.0 - smoothstep(0.05, 0.13, shore), 1.0 - smoothstep(0.3, 0.9, front)));

    vec3 own = mix(vec3(0.16, 0.50, 0.74), vec3(0.32, 0.66, 0.84), 0.5 + 0.5 * sin(at.x * 5.0 + sin(at.y * 1.309) * 2.0));
    own = mix(own, vec3(0.92, 0.97, 0.95), foam);
    vec4 petal = lanes(at + vec2(0.0, 0.7), vec2(0.66, 1.6));
    vec2 inPetal = petal.xy * vec2(0.66, 1.6);
    inPetal.x += inPetal.y * (petal.w - 0.5);
    float afloat = step(petal.z, 0.2) * step(abs(coordinates.x), _Flow.x - 0.2) * (1.0 - smoothstep(0.85, 1.0, length(inPetal / vec2(0.11, 0.19))));
    own = mix(own, vec3(0.92, 0.48, 0.56), afloat);

    const vec3 up = vec3(0.0, 1.0, 0.0);
    vec3 day = ambientSky.rgb + sunColour.rgb * max(sunDirection.y, 0.0) * mix(0.25, 1.0, sunlight(up));
    result = finish(own * day * 0.72, mix(0.84, 1.0, max(foam, afloat)) * smoothstep(0.0, 0.02, shore) * smoothstep(0.0, 0.4, coordinates.y), true);
}
#endif
