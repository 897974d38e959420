//! shader Toybox/Glow
//! state _SrcBlend 1, _DstBlend 1
#include "larger"
