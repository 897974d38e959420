//! shader Hidden/Fade
//! state _SrcBlend 5, _DstBlend 10
#include "full"

uniform float _fadeAmount; // 0
uniform vec4 _fadeColor; // colour 0 0 0 1

#ifdef FRAGMENT
void main() { result = vec4(toDisplay(_fadeColor.rgb), _fadeAmount); }
#endif
