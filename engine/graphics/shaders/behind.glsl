// For a transparent surface, after "surface": reads the opaque scene behind it. Positions run from 0 to 1 across the picture.
#ifdef FRAGMENT
uniform sampler2D source;
#include "depth"

vec3 lightBehind(vec2 at) { return texture(source, at).rgb; }

// Read in the middle of a pixel, or a slanted floor would look rough.
vec3 pointBehind(vec2 at) { return pointAt((floor(at * screen.xy) + 0.5) * screen.zw); }
#endif
