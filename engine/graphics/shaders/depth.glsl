// The depths of the opaque scene, for a fragment stage that includes "frame".
uniform sampler2D sceneDepth;

// The distance of a point of the picture along the camera's forward direction.
float alongAt(vec2 at) {
    float depth = texture(sceneDepth, at).r * 2.0 - 1.0;
    if (lens.w > 0.5) return gaze.w + (depth * 0.5 + 0.5) * (eye.w - gaze.w);
    return 2.0 * gaze.w * eye.w / (eye.w + gaze.w - depth * (eye.w - gaze.w));
}
vec3 rayAt(vec2 at) { return corners[0].xyz + (corners[1].xyz - corners[0].xyz) * at.x + (corners[2].xyz - corners[0].xyz) * at.y; }

// The position in world space of what is seen at a point of the picture.
vec3 pointAt(vec2 at) {
    if (lens.w > 0.5) return eye.xyz + (rayAt(at) - gaze.xyz) * eye.w + gaze.xyz * alongAt(at);
    return eye.xyz + rayAt(at) * alongAt(at);
}
