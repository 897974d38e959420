//! shader KZMateriales/KZDibujo
//! queue 2000
// Printed: two flat tones, a screen of dots between them, and a line of ink round every piece.
#include "skin"

#ifdef SHADED
const vec3 PINK = vec3(0.95, 0.033, 0.25), PLUM = vec3(0.36, 0.012, 0.2), PAPER = vec3(1.0, 0.86, 0.5), INK = vec3(0.008, 0.003, 0.03);

void main() {
    vec3 n = normalize(normal), view = normalize(eye.xyz - position);
    float lit = smoothstep(-0.35, 0.95, dot(n, sunDirection.xyz)) * mix(0.3, 1.0, sunlight(n));

    // The dots belong to the page, and grow together in the shade.
    vec2 screenPlace = mat2(0.707, -0.707, 0.707, 0.707) * gl_FragCoord.xy / max(screen.y / 110.0, 5.0);
    float radius = mix(0.74, 0.12, smoothstep(0.0, 0.8, lit));
    float dots = smoothstep(radius + 0.09, radius - 0.09, length(fract(screenPlace) - 0.5));

    Marks marks = marksOf(vec3(1.0));
    vec3 print = mix(mix(PINK, PLUM, dots), mix(PAPER, vec3(1.0, 0.45, 0.3), dots), marks.pale);
    float patchLine = min(4.0 * marks.pale * (1.0 - marks.pale) * 1.5, 1.0);

    // On a round shape the square of this falls evenly towards the outline, so its slope tells how many pixels away that is.
    float facing = max(dot(n, view), 0.0), square = facing * facing;
    float away = square / max(length(vec2(dFdx(square), dFdy(square))), 1e-5);
    float zoom = length(vec3(viewProjection[0].y, viewProjection[1].y, viewProjection[2].y));
    float width = max(0.014 * screen.y * zoom / distance(eye.xyz, position), 1.4);
    float ink = smoothstep(width + 0.6, width - 0.6, away) * step(facing, 0.75);

    vec3 flatLight = skyLight(view) + directLight(sunDirection.xyz, 1.0) * 0.42;
    result = finish(mix(print, INK, max(max(ink, patchLine), marks.stitch)) * flatLight, 1.0);
}
#endif
