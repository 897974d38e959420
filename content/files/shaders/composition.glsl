// Lays a picture over others that was drawn on nothing: its colours are as strong as they cover already.
//! shader KZComposicionUI
//! queue 3000
//! state _SrcBlend 1, _DstBlend 10, _ZWrite 0, _Cull 0
#include "quads"

uniform sampler2D _MainTex;

#ifdef FRAGMENT
void main() {
    clipAway();
    result = texture(_MainTex, coordinates) * colour;
}
#endif
