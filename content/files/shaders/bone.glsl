//! shader KZMateriales/KZHueso
//! queue 2000
// The bones inside slime: bright, for the jelly dims them, and dark at the rim, so that each stands out from the next.
#include "skin"

#ifdef SHADED
void main() {
    vec3 n = normalize(normal);
    float facing = clamp(dot(n, normalize(eye.xyz - position)), 0.0, 1.0);
    vec3 light = skyLight(n) * 1.6 + directLight(n, sunlight(n)) * 0.6 + 0.15;
    result = finish(vec3(1.0, 0.85, 0.85) * colour.rgb * light * mix(0.2, 1.0, smoothstep(0.15, 0.6, facing)), 1.0);
}
#endif
