//! shader KZMateriales/KZForro
//! queue 2000
//! state _Cull 1
// The inside of cut skin. It is lit as if it bulged towards the eye, so that a hollow piece looks full of stuffing.
#include "skin"

#ifdef SHADED
void main() {
    vec3 place = piecePlace() * 55.0;
    vec3 tufts = sin(place + 1.6 * sin(place.yzx * 0.7));
    vec3 n = normalize(normalize(eye.xyz - position) + vec3(0.0, 0.5, 0.0) + tufts * 0.3);
    result = finish(vec3(0.92, 0.82, 0.62) * (skyLight(n) * 1.2 + directLight(n, 0.8) * 0.6), 1.0);
}
#endif
