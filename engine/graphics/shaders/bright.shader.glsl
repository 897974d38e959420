//! shader Toybox/Bright
#include "full"

#ifdef FRAGMENT
// Bloom starts from the light above a threshold. Single very bright pixels are damped, or they would flicker.
vec3 over(vec2 at) {
    vec3 light = texture(source, at).rgb * clock.w;
    float most = max(light.r, max(light.g, light.b));
    return light * clamp((most - glow.y) / max(most, 1e-4), 0.0, 1.0) / (1.0 + most * 0.2);
}
void main() {
    vec2 pixel = screen.zw;
    result = vec4((over(place + pixel) + over(place - pixel) + over(place + vec2(pixel.x, -pixel.y)) + over(place + vec2(-pixel.x, pixel.y))) / 4.0, 1.0);
}
#endif
