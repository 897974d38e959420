//! shader KerfuffleZoo/Surface/FlockFade
//! queue 3000
//! state _Surface 1, _Blend 0, _SrcBlend 5, _DstBlend 10, _ZWrite 1, _Cull 2
#define _SURFACE_TYPE_TRANSPARENT
#include "flock"
