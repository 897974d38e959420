//! shader Hidden/KerfuffleZoo/OpaqueSurfaceFog
#include "full"

#ifdef FRAGMENT
void main() {
    vec4 air = clock.z < -0.5 && texture(sceneDepth, place).r == 1.0 ? vec4(0.0) : haze(pointAt(place));
    result = vec4(mix(texture(source, place).rgb, air.rgb, air.a), 1.0);
}
#endif
