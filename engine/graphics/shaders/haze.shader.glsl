//! shader Toybox/Haze
//! state _SrcBlend 5, _DstBlend 10
#include "full"

#ifdef FRAGMENT
void main() {
    float depth = texture(sceneDepth, place).r * 2.0 - 1.0;
    float near = gaze.w, far = eye.w;
    float along = 2.0 * near * far / (far + near - depth * (far - near));
    result = haze(eye.xyz + rayAt(place) * along);
}
#endif
