//! shader Toybox/Sharpen
#include "full"

#ifdef FRAGMENT
// Enlarges with a bicubic curve that overshoots at edges and so keeps them steep, in five bilinear reads.
void main() {
    vec2 size = vec2(textureSize(source, 0));
    vec2 at = place * size, middle = floor(at - 0.5) + 0.5, f = at - middle;
    // The steepness of the curve; the usual one has 0.5.
    const float bend = 0.62;
    vec2 before = f * (-bend + f * (2.0 * bend - bend * f));
    vec2 first = 1.0 + f * f * (bend - 3.0 + (2.0 - bend) * f);
    vec2 after = f * f * bend * (f - 1.0);
    vec2 both = 1.0 - before - after;
    vec2 inner = (middle + (both - first) / both) / size, low = (middle - 1.0) / size, high = (middle + 2.0) / size;
    vec3 here = texture(source, inner).rgb;
    vec3 left = texture(source, vec2(low.x, inner.y)).rgb, right = texture(source, vec2(high.x, inner.y)).rgb;
    vec3 below = texture(source, vec2(inner.x, low.y)).rgb, above = texture(source, vec2(inner.x, high.y)).rgb;
    vec4 part = vec4(before.x * both.y, after.x * both.y, before.y * both.x, after.y * both.x);
    float whole = both.x * both.y;
    vec3 shown = (here * whole + left * part.x + right * part.y + below * part.z + above * part.w) / (whole + part.x + part.y + part.z + part.w);
    // Limited to the colours around, or there would be halos.
    vec3 least = min(here, min(min(left, right), min(below, above))), most = max(here, max(max(left, right), max(below, above)));
    result = vec4(clamp(shown, least, most), 1.0);
}
#endif
