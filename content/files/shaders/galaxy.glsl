//! shader KZMateriales/KZGalaxia
//! queue 2000
// A night sky in the shape of a cub: clouds and stars drift through it.
#include "skin"

#ifdef SHADED
float cloud(vec3 p) {
    p += 0.6 * sin(p.yzx * 1.7 + 1.0);
    p += 0.3 * sin(p.zxy * 3.1 + 2.0);
    return 0.5 + (sin(p.x) + sin(p.y * 1.3) + sin(p.z * 0.9)) / 6.0;
}

// One star in some of the cells, never smaller than a pixel, so that they are seen from across the stage.
float stars(vec3 p, float share, float size) {
    vec3 chance = random(floor(p) * 7.0 + 11.0);
    vec3 off = fract(p) - 0.5 - (chance - 0.5) * 0.3;
    vec3 across = normalize(cross(dFdx(p), dFdy(p)));
    float depth = dot(off, across), radius = min(max(size, length(fwidth(p)) * 0.6), 0.3);
    float twinkle = 0.75 + 0.25 * sin(clock.x * 4.0 + chance.y * 50.0);
    float star = smoothstep(radius, radius * 0.3, length(off - across * depth)) * smoothstep(0.42, 0.25, abs(depth));
    return step(chance.x, share) * star * twinkle;
}

void main() {
    vec3 n = normalize(normal), view = normalize(eye.xyz - position);
    vec3 place = piecePlace() + coordinates2.y, drift = clock.x * vec3(0.035, 0.02, 0.012);
    float mist = cloud((place + drift * 0.6) * 7.0);
    vec3 sky = mix(vec3(0.008, 0.004, 0.05), vec3(0.11, 0.015, 0.3), smoothstep(0.3, 0.62, mist));
    sky += vec3(0.55, 0.04, 0.4) * smoothstep(0.6, 0.9, mist) + vec3(0.0, 0.14, 0.4) * smoothstep(0.36, 0.1, mist);
    // The pale patches shine, or the dark face would be lost.
    sky = mix(sky, vec3(0.42, 0.3, 0.85), marksOf(vec3(0.0)).pale * 0.6);

    float shade = sunlight(n);
    vec3 light = sky * (0.45 + skyLight(n) * 0.6 + directLight(n, shade) * 0.4);
    light += vec3(0.3, 0.2, 1.0) * pow(1.0 - clamp(dot(n, view), 0.0, 1.0), 3.0) * 0.8;
    light += vec3(2.6, 2.3, 1.6) * stars((place + drift) * 7.0, 0.75, 0.13);
    light += vec3(0.9, 1.1, 1.6) * stars((place - drift) * 17.0, 0.4, 0.11);
    result = finish(light + highlight(n, view, shade, 300.0) * 0.1, 1.0);
}
#endif
