//! shader KerfuffleZoo/Surface/Foam
//! queue 3000
//! keywords _RING
//! state _SrcBlend 5, _DstBlend 10, _ZWrite 0, _Cull 0
// A drop of water, or a ring that spreads on it. Unlike other particles they take the scene's light, or they would glow at night.
#include "surface"

#ifdef FRAGMENT
void main() {
    vec2 at = coordinates * 2.0 - 1.0;
    float far = length(at);
    vec3 light = ambientSky.rgb + sunColour.rgb * 0.55;
#ifdef _RING
    float wobbled = far + 0.018 * sin(position.x * 7.0 + clock.x * 2.0) * sin(position.z * 6.0);
    float alpha = smoothstep(0.78, 0.91, wobbled) * (1.0 - smoothstep(0.92, 0.97, wobbled));
#else
    float glint = 1.0 - smoothstep(0.15, 0.4, length(at - vec2(-0.3, 0.35)));
    float alpha = (1.0 - smoothstep(0.85, 1.0, far)) * mix(0.7 + 0.3 * far, 1.0, glint);
    light *= mix(mix(vec3(0.62, 0.85, 0.95), vec3(1.0), far * far), vec3(1.6), glint);
#endif
    result = finish(colour.rgb * light, colour.a * alpha, true);
}
#endif
