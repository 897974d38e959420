//! shader Toybox/Particle
//! queue 3000
//! state _Surface 1, _Blend 0, _SrcBlend 5, _DstBlend 10, _ZWrite 0, _Cull 0
#include "surface"

uniform vec4 _BaseColor; // colour 1 1 1 1
uniform sampler2D _BaseMap;

#ifdef FRAGMENT
void main() {
    vec4 map = texture(_BaseMap, coordinates);
    result = finish(_BaseColor.rgb * colour.rgb * texelLight(map.rgb), _BaseColor.a * colour.a * map.a, true);
}
#endif
