//! shader Toybox/Mix
//! state _SrcBlend 5, _DstBlend 10
#include "full"

uniform float _Amount; // 1
uniform sampler2D second;

#ifdef FRAGMENT
void main() { result = vec4(texture(second, place).rgb, _Amount); }
#endif
