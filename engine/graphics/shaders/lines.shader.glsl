//! shader Toybox/Lines
#include "frame"

#ifdef VERTEX
layout(location = 0) in vec3 inPosition;
layout(location = 4) in vec4 inColour;
out vec4 colour;
void main() {
    colour = inColour;
    gl_Position = viewProjection * vec4(inPosition, 1.0);
}
#endif
#ifdef FRAGMENT
in vec4 colour;
out vec4 result;
void main() { result = colour; }
#endif
