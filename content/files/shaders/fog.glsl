//! shader Hidden/KerfuffleZoo/OpaqueSurfaceFog
#include "full"

#ifdef FRAGMENT
void main() {
    // The sky fades into the fog's colour by itself, at a horizon of its own.
    vec4 air = texture(sceneDepth, place).r == 1.0 ? vec4(0.0) : haze(pointAt(place));
    result = vec4(mix(texture(source, place).rgb, air.rgb, air.a), 1.0);
}
#endif
