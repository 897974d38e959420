//! shader Toybox/Tone
//! keywords _EFFECTS
#include "full"

uniform sampler2D second; // blurred light, for the distance
uniform sampler2D third; // the bloom of bright things

#ifdef FRAGMENT
#ifdef _EFFECTS
vec3 lightAt(vec2 at) {
    vec3 light = texture(source, at).rgb;
    if (glow.w <= 0.0) return light;
    // The sky stays half sharp, or it would lose its stars.
    float along = alongAt(at);
    return mix(light, texture(second, at).rgb, smoothstep(glow.z, glow.w, along) * (along > eye.w * 0.98 ? 0.5 : 1.0));
}
#endif
void main() {
    // Noise of less than one step keeps bands out of the sky.
    float grain = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715)))) - 0.5;
#ifdef _EFFECTS
    vec3 light = lightAt(place);
    vec2 off = place - 0.5;
    if (lens.y > 0.0) {
        vec2 part = off * dot(off, off) * lens.y * 0.06;
        light.r = lightAt(place + part).r;
        light.b = lightAt(place - part).b;
    }
    if (glow.x > 0.0) light += texture(third, place).rgb * glow.x * 0.35 / clock.w;
    vec3 shown = tone(light) * (1.0 - lens.x * smoothstep(0.2, 0.95, length(off) * 1.3));
    grain += (fract(sin(dot(gl_FragCoord.xy + fract(clock.y) * 61.0, vec2(12.9898, 78.233))) * 43758.5453) - 0.5) * lens.z * 24.0;
#else
    vec3 shown = tone(texelFetch(source, ivec2(gl_FragCoord.xy), 0).rgb);
#endif
    result = vec4(shown + grain / 255.0, 1.0);
}
#endif
