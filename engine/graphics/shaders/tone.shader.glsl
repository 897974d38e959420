//! shader Toybox/Tone
#include "full"

#ifdef FRAGMENT
void main() {
    vec3 shown = tone(texture(source, place).rgb);
    // A grain of less than one step keeps the sky free of bands.
    float grain = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715)))) - 0.5;
    result = vec4(shown + grain / 255.0, 1.0);
}
#endif
