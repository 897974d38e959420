//! shader Toybox/Smaller
#include "full"

uniform float _Spread; // 1

#ifdef FRAGMENT
void main() {
    vec2 pixel = _Spread / vec2(textureSize(source, 0));
    vec3 sum = texture(source, place).rgb * 4.0;
    sum += texture(source, place + pixel).rgb + texture(source, place - pixel).rgb;
    sum += texture(source, place + vec2(pixel.x, -pixel.y)).rgb + texture(source, place + vec2(-pixel.x, pixel.y)).rgb;
    result = vec4(sum / 8.0, 1.0);
}
#endif
