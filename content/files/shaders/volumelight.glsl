//! shader Unlit/VolumeLight
//! queue 3000
//! state _SrcBlend 5, _DstBlend 1, _ZWrite 0, _Cull 0
#include "surface"

uniform vec4 _BaseColor; // colour 1 0.9 0.7 0.35
uniform vec4 _Color; // colour 1 1 1 1

#ifdef FRAGMENT
void main() {
    // A cone of lit dust: strongest near the lamp (v = 0), gone at its end and where one looks along its side.
    float along = 1.0 - clamp(coordinates.y, 0.0, 1.0);
    float facing = abs(dot(normalize(normal), normalize(eye.xyz - position)));
    float strength = along * along * smoothstep(0.0, 0.7, facing) * _BaseColor.a * _Color.a * colour.a;
    result = finish(_BaseColor.rgb * _Color.rgb * colour.rgb, strength, false);
}
#endif
