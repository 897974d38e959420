// The touch controls' artwork in another colour: only its yellow is replaced, rim and shine stay.
//! shader MobileControls/KZTactilTinte
//! queue 3000
//! state _SrcBlend 5, _DstBlend 10, _ZWrite 0, _Cull 0
#include "quads"

uniform sampler2D _MainTex;
uniform vec4 _Tinte; // colour 1 0.753 0 1

#ifdef FRAGMENT
void main() {
    clipAway();
    vec4 art = texture(_MainTex, coordinates);
    // Everything else is grey, and this yellow has no blue.
    float grey = min(art.r, art.b), yellow = art.r - grey;
    result = vec4(grey + yellow * toDisplay(_Tinte.rgb), art.a) * colour;
}
#endif
