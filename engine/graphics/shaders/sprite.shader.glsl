//! shader Toybox/Sprite
//! queue 3000
//! state _Surface 1, _Blend 0, _SrcBlend 5, _DstBlend 10, _ZWrite 0, _Cull 0
#include "surface"

uniform vec4 _Color; // colour 1 1 1 1
uniform vec4 _MainTex_ST; // 1 1 0 0
uniform sampler2D _MainTex;

#ifdef FRAGMENT
void main() {
    vec4 map = texture(_MainTex, coordinates * _MainTex_ST.xy + _MainTex_ST.zw);
    result = finish(_Color.rgb * colour.rgb * texelLight(map.rgb), _Color.a * colour.a * map.a, true);
}
#endif
