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
uniform sampler2D sceneDepth;
float alongAt(vec2 at) {
    float depth = texture(sceneDepth, at).r * 2.0 - 1.0;
    return 2.0 * gaze.w * eye.w / (eye.w + gaze.w - depth * (eye.w - gaze.w));
}
vec3 rayAt(vec2 at) { return corners[0].xyz + (corners[1].xyz - corners[0].xyz) * at.x + (corners[2].xyz - corners[0].xyz) * at.y; }
#endif
