//! shader KZMateriales/KZMetalico
//! queue 2000
// Polished tin that mirrors a toy room, as bright as the stage's own light allows.
#include "skin"

uniform samplerCube _Cubo;

#ifdef SHADED
void main() {
    vec3 n = normalize(normal), view = normalize(eye.xyz - position);
    float shade = sunlight(n);
    Marks marks = marksOf(vec3(1.0));
    // The pale patches are brushed.
    vec3 room = mix(texelLight(texture(_Cubo, reflect(-view, n)).rgb), vec3(0.55, 0.57, 0.62), marks.pale * 0.65);
    room = mix(room, vec3(0.8, 0.85, 0.95), pow(1.0 - clamp(dot(n, view), 0.0, 1.0), 4.0) * 0.5);
    vec3 light = room * (1.0 - marks.stitch) * (skyLight(n) * 1.7 + directLight(n, shade) * 0.45);
    result = finish(light + highlight(n, view, shade, 260.0), 1.0);
}
#endif
