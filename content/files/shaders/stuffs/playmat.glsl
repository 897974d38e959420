//! shader KerfuffleZoo/Stuff/PlayMat
// Felt that swells and sinks, the more the further it lies beside the x axis.
#define DISPLACED
#include "stuff"
#include "felted"

uniform vec4 _Postion; // 0 0 0 0

#ifdef VERTEX
vec3 displaced(vec3 at) {
    return at + _Postion.xyz * smoothstep(24.0, 60.0, abs(at.z)) * sin(at.x * 0.06 + at.z * 0.09);
}
#endif
