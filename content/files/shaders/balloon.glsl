//! shader KerfuffleZoo/Interface/Balloon
//! queue 3000
//! state _SrcBlend 5, _DstBlend 10, _ZWrite 1, _Cull 2
// Rubber or foil under a party light that goes with the viewer, so that it looks the same over every stage.
#include "surface"

uniform vec4 _BaseColor; // colour 1 1 1 1
uniform float _Gloss; // 1
uniform float _Foil; // 0

#ifdef FRAGMENT
void main() {
    vec3 right = normalize(vec3(viewProjection[0][0], viewProjection[1][0], viewProjection[2][0]));
    vec3 up = normalize(vec3(viewProjection[0][1], viewProjection[1][1], viewProjection[2][1]));
    vec3 outward = normalize(normal);
    vec3 n = vec3(dot(outward, right), dot(outward, up), -dot(outward, gaze.xyz));
    vec3 ray = reflect(vec3(0.0, 0.0, -1.0), n);
    vec3 key = normalize(vec3(-0.55, 0.7, 0.55));
    vec3 base = _BaseColor.rgb * colour.rgb;

    // Light that has passed through the skin makes the shaded side deeper in colour, not grey.
    float lit = smoothstep(-0.35, 0.9, dot(n, key));
    vec3 light = mix(base * (0.3 + 0.3 * base), base * 1.05, lit);
    vec3 mirror = mix(base * base * 0.55, base * 1.1 + 0.06, smoothstep(-0.45, 0.25, ray.y - 0.3 * ray.x));
    light = mix(light, mirror, _Foil);
    light += (base * 0.45 + 0.1) * smoothstep(0.55, 1.0, dot(n, normalize(vec3(0.75, -0.6, 0.1)))) * _Gloss;
    float shine = dot(ray, key);
    light = mix(light, vec3(1.0), (0.8 * smoothstep(0.955, 0.975, shine) + 0.12 * smoothstep(0.6, 1.0, shine)) * _Gloss);

    // The interface's camera smooths no outlines, so each shape thins out over its last pixel.
    float facing = dot(outward, normalize(eye.xyz - position));
    float cover = clamp(facing / max(fwidth(facing) * 1.5, 1e-5), 0.0, 1.0);
    result = vec4(clock.z > 0.5 ? toDisplay(light) : light, cover * colour.a);
}
#endif
