//! shader Hidden/KerfuffleZoo/KMain
#include "full"

uniform sampler2D _Source;
uniform vec4 _Size; // 1 1 1 1

#ifdef FRAGMENT
// A Gaussian at half the size: each of the nine taps lies between four texels of the source.
void main() {
    result = vec4(0.0);
    for (int y = -1; y <= 1; y++)
        for (int x = -1; x <= 1; x++)
            result += textureLod(_Source, place + vec2(x, y) * _Size.zw, 0.0) * float((2 - abs(x)) * (2 - abs(y))) / 16.0;
}
#endif
