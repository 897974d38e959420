// One triangle over the whole picture.
#include "frame"

#ifdef VERTEX
out vec2 place;
void main() {
    place = vec2(gl_VertexID & 2, (gl_VertexID << 1) & 2);
    gl_Position = vec4(place * 2.0 - 1.0, 1.0, 1.0);
}
#endif
#ifdef FRAGMENT
in vec2 place;
out vec4 result;
uniform sampler2D source;
#include "depth"
#endif
