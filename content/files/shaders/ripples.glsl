//! shader KerfuffleZoo/Surface/Ripples
//! queue 2900
//! state _SrcBlend 5, _DstBlend 1, _ZWrite 0
// The light that water throws on a floor or a wall; it is added to what lies behind.
#include "surface"

#ifdef FRAGMENT
#include "lightnet"

void main() {
    float net = lightNet(vec2(position.x, position.z + position.y * 1.3) * 0.9);
    result = finish(colour.rgb, colour.a * net * net, false);
}
#endif
