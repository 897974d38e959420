//! shader Toybox/Haze
//! state _SrcBlend 5, _DstBlend 10
#include "full"

#ifdef FRAGMENT
void main() {
    // A plain backdrop is meant as it is; a sky fades into the air by itself.
    if (texture(sceneDepth, place).r == 1.0) discard;
    result = haze(pointAt(place));
}
#endif
