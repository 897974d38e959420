//! shader KerfuffleZoo/Surface/Flock
//! queue 2000
//! keywords _SURFACE_TYPE_TRANSPARENT
//! state _Surface 0, _Blend 0, _SrcBlend 1, _DstBlend 0, _ZWrite 1, _Cull 2
#include "flock"
