//! shader Toybox/Cover
#include "full"

uniform vec4 _Step; // 0 0 0 1

#ifdef FRAGMENT
// Blurs the map of the undersides of things: how much of the sky they cover, and how high they lie. The first pass reads depths;
// both passes fill and read only a part of their maps.
vec2 coverAt(vec2 at) {
    if (_Step.z < 0.5) return texture(source, at).rg;
    float low = texture(sceneDepth, at).r;
    return low > 0.0 ? vec2(1.0, low) : vec2(0.0);
}
void main() {
    vec2 here = place * _Step.w;
    vec2 sum = coverAt(here) * 0.2;
    sum += (coverAt(here + _Step.xy) + coverAt(here - _Step.xy)) * 0.17;
    sum += (coverAt(here + _Step.xy * 2.0) + coverAt(here - _Step.xy * 2.0)) * 0.12;
    sum += (coverAt(here + _Step.xy * 3.0) + coverAt(here - _Step.xy * 3.0)) * 0.07;
    sum += (coverAt(here + _Step.xy * 4.0) + coverAt(here - _Step.xy * 4.0)) * 0.04;
    result = vec4(sum, 0.0, 1.0);
}
#endif
