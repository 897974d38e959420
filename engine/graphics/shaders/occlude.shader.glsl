//! shader Toybox/Occlude
//! state _SrcBlend 2, _DstBlend 0
#include "full"

#ifdef FRAGMENT
#include "corners"

void main() { result = vec4(cornerShade(), 1.0); }
#endif
