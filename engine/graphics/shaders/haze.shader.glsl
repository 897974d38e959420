//! shader Toybox/Haze
//! state _SrcBlend 5, _DstBlend 10
#include "full"

uniform float _Backdrop; // 1

#ifdef FRAGMENT
void main() {
    float depth = texture(sceneDepth, place).r * 2.0 - 1.0;
    float near = gaze.w, far = eye.w;
    float along = 2.0 * near * far / (far + near - depth * (far - near));
    if (depth == 1.0 && _Backdrop < 0.5) discard;
    result = haze(eye.xyz + rayAt(place) * along);
}
#endif
