//! shader KerfuffleZoo/Stuff/Glass
#ifndef _SURFACE_TYPE_TRANSPARENT
#define _SURFACE_TYPE_TRANSPARENT
#endif
#include "stuff"
//! queue 3000
//! state _Surface 1, _SrcBlend 5, _DstBlend 10, _ZWrite 0

#ifdef PATTERN
void pattern(inout Look look) {
    float grazing = 1.0 - abs(dot(normalize(normal), normalize(eye.xyz - position)));
    float slant = fract((spot.x + spot.y * 0.7) * 0.3 + 0.6);
    float gleam = kind == RECTANGLE ? (line(slant - 0.5, 0.09) + line(slant - 0.59, 0.025)) * 0.2 : 0.0;
    float thick = max(max(grazing * grazing * grazing, dome(edge, 0.09) * 0.7), gleam);
    look.base = mix(look.base, vec3(0.8), thick * 0.6);
    look.alpha = max(mix(look.alpha, 0.9, thick), look.ink);
    look.shine = 1.0;
    look.polish = 1.0;
    look.soft = 2.0;
}
#endif
