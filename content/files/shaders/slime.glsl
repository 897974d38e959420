//! shader KZMateriales/KZSlime
//! queue 3000
//! state _Surface 1, _Blend 0, _SrcBlend 5, _DstBlend 10, _ZWrite 1, _Cull 2
// Green jelly: clear where one looks straight in, thick at the rim, with bubbles that rise.
#define _SURFACE_TYPE_TRANSPARENT
#include "skin"

#ifdef SHADED
void main() {
    vec3 place = piecePlace(), view = normalize(eye.xyz - position);
    vec3 n = normalize(normalize(normal) + 0.06 * sin(place.yzx * 21.0 + clock.x * 2.5));
    float rim = pow(1.0 - clamp(dot(n, view), 0.0, 1.0), 1.6);
    float shade = sunlight(n);

    vec3 cell = (place - vec3(0.0, clock.x * 0.05, 0.0)) * 8.0;
    vec3 chance = random(floor(cell) * 5.0 + 3.0);
    float fromMiddle = length(fract(cell) - 0.5) / (0.2 + 0.16 * chance.y);
    float bubble = step(chance.x, 0.6) * smoothstep(0.55, 0.95, fromMiddle) * smoothstep(1.08, 0.95, fromMiddle);

    vec3 jelly = mix(vec3(0.05, 0.72, 0.05), vec3(0.3, 1.0, 0.16), rim) + bubble * 0.45;
    vec3 shine = highlight(n, view, shade, 140.0);
    vec3 light = jelly * (skyLight(n) * 1.1 + directLight(n, shade) * 0.5 + 0.06) + shine;
    result = finish(light, min(0.42 + rim * 0.6 + bubble * 0.25 + shine.g, 1.0));
}
#endif
