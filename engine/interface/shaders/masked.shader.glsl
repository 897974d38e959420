// Interface quads that are masked by a picture: visible only where that is solid.
//! shader Toybox/Masked
//! queue 3000
//! state _SrcBlend 5, _DstBlend 10, _ZWrite 0, _Cull 0
#include "quads"

uniform sampler2D _MainTex;
uniform sampler2D _Mask;
uniform vec4 _MaskX; // 0 0 0 0
uniform vec4 _MaskY; // 0 0 0 0
uniform vec4 _MaskPart; // 0 0 1 1

#ifdef FRAGMENT
void main() {
    clipAway();
    vec2 at = vec2(dot(vec3(spot, 1.0), _MaskX.xyz), dot(vec3(spot, 1.0), _MaskY.xyz));
    if (any(lessThan(at, _MaskPart.xy)) || any(greaterThan(at, _MaskPart.zw))) discard;
    result = texture(_MainTex, coordinates) * colour;
    result.a *= texture(_Mask, at).a;
}
#endif
