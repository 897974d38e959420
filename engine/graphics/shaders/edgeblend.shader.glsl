//! shader Toybox/EdgeBlend
#include "full"

uniform sampler2D second; // the blend weights across each pixel's lower and left edge

#ifdef FRAGMENT
vec4 near(sampler2D map, int x, int y) { return texelFetch(map, clamp(ivec2(gl_FragCoord.xy) + ivec2(x, y), ivec2(0), ivec2(screen.xy) - 1), 0); }

void main() {
    vec4 own = near(second, 0, 0), taken = vec4(own.x, near(second, 0, 1).y, own.z, near(second, 1, 0).w);
    float all = dot(taken, vec4(1.0));
    result = vec4(near(source, 0, 0).rgb, 1.0);
    if (all == 0.0) return;
    vec4 around = near(source, 0, -1) * taken.x + near(source, 0, 1) * taken.y + near(source, -1, 0) * taken.z + near(source, 1, 0) * taken.w;
    result.rgb = mix(result.rgb, around.rgb / all, min(all, 0.5));
}
#endif
