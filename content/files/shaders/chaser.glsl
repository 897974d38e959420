//! shader KerfuffleZoo/Surface/Chaser
//! queue 2000
//! state _Surface 0, _Blend 0, _SrcBlend 1, _DstBlend 0, _ZWrite 1, _Cull 2
// Running lights: all corners of a bulb look at one cell of the map, which says how brightly it glows.
#include "surface"

uniform vec4 _BaseColor; // colour 0.5 0.42 0.36 1
uniform vec4 _EmissionColor; // colour 1 1 1 1
uniform vec4 _BaseMap_ST; // 1 1 0 0
uniform sampler2D _BaseMap;

#ifdef FRAGMENT
void main() {
    float lit = texture(_BaseMap, coordinates * _BaseMap_ST.xy + _BaseMap_ST.zw).r;
    result = finish(_BaseColor.rgb + (_EmissionColor.rgb * 1.6 + vec3(1.3, 1.0, 0.6)) * lit, 1.0);
}
#endif
