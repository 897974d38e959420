#include "full"

uniform float _Spread; // 1

#ifdef FRAGMENT
void main() {
    vec2 pixel = 0.5 * _Spread / vec2(textureSize(source, 0));
    vec3 sum = texture(source, place + vec2(pixel.x * 2.0, 0.0)).rgb + texture(source, place - vec2(pixel.x * 2.0, 0.0)).rgb;
    sum += texture(source, place + vec2(0.0, pixel.y * 2.0)).rgb + texture(source, place - vec2(0.0, pixel.y * 2.0)).rgb;
    sum += 2.0 * (texture(source, place + pixel).rgb + texture(source, place - pixel).rgb);
    sum += 2.0 * (texture(source, place + vec2(pixel.x, -pixel.y)).rgb + texture(source, place + vec2(-pixel.x, pixel.y)).rgb);
    result = vec4(sum / 12.0, 1.0);
}
#endif
