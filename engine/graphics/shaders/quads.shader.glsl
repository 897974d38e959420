//! shader Toybox/Quads
//! queue 3000
//! state _SrcBlend 5, _DstBlend 10, _ZWrite 0, _Cull 0
#include "quads"

uniform sampler2D _MainTex;

#ifdef FRAGMENT
void main() {
    clipAway();
    result = texture(_MainTex, coordinates) * colour;
}
#endif
