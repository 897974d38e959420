//! shader Toybox/Unlit
//! queue 2000
//! keywords _ALPHATEST_ON _SURFACE_TYPE_TRANSPARENT
//! state _Surface 0, _Blend 0, _SrcBlend 1, _DstBlend 0, _ZWrite 1, _Cull 2
#include "surface"

uniform vec4 _BaseColor; // colour 1 1 1 1
uniform vec4 _BaseMap_ST; // 1 1 0 0
uniform float _Cutoff; // 0.5
uniform sampler2D _BaseMap;

#ifdef FRAGMENT
void main() {
    vec4 map = texture(_BaseMap, coordinates * _BaseMap_ST.xy + _BaseMap_ST.zw);
    float alpha = _BaseColor.a * colour.a * map.a;
#ifdef _ALPHATEST_ON
    if (alpha < _Cutoff) discard;
#endif
    vec3 light = _BaseColor.rgb * colour.rgb * texelLight(map.rgb);
    result = finish(light, alpha);
}
#endif
