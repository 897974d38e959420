// The vertex stage of interface quads, whose colours reach the screen unchanged.
#include "frame"

uniform mat4 world;
uniform vec4 clip;

#ifdef VERTEX
layout(location = 0) in vec3 inPosition;
layout(location = 3) in vec2 inCoordinates;
layout(location = 4) in vec4 inColour;
out vec2 spot;
out vec2 coordinates;
out vec4 colour;
void main() {
    spot = inPosition.xy;
    coordinates = inCoordinates;
    colour = inColour;
    gl_Position = world * vec4(inPosition, 1.0);
}
#endif

#ifdef FRAGMENT
in vec2 spot;
in vec2 coordinates;
in vec4 colour;
out vec4 result;
void clipAway() { if (any(lessThan(spot, clip.xy)) || any(greaterThan(spot, clip.zw))) discard; }
#endif
