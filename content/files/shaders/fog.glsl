//! shader Hidden/KerfuffleZoo/OpaqueSurfaceFog
//! keywords _SHADED
#include "full"

#ifdef FRAGMENT
#ifdef _SHADED
#include "corners"
#endif

void main() {
    vec3 light = texture(source, place).rgb;
#ifdef _SHADED
    light *= cornerShade();
#endif
    // The sky fades into the fog's colour by itself, at a horizon of its own.
    vec4 air = texture(sceneDepth, place).r == 1.0 ? vec4(0.0) : haze(pointAt(place));
    result = vec4(mix(light, air.rgb, air.a), 1.0);
}
#endif
