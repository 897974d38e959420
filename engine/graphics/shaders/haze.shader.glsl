//! shader Toybox/Haze
//! state _SrcBlend 5, _DstBlend 10
#include "full"

#ifdef FRAGMENT
void main() {
    // A plain background keeps its colour, and a sky fades into the haze by itself.
    if (texture(sceneDepth, place).r == 1.0) discard;
    result = haze(pointAt(place));
}
#endif
