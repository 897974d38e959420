//! shader Toybox/Sky
#include "full"

uniform vec4 _SkyTint; // colour 0.24 0.57 0.95 1
uniform vec4 _HorizonColor; // colour 0.76 0.90 0.98 1
uniform vec4 _GroundColor; // colour 0.78 0.8 0.82 1
uniform float _Exposure; // 1
uniform float _SunDisk; // 1

#ifdef FRAGMENT
void main() {
    vec3 ray = normalize(rayAt(place));
    vec3 light = mix(_HorizonColor.rgb, _SkyTint.rgb, 1.0 - pow(1.0 - clamp(ray.y, 0.0, 1.0), 5.0));
    // Warm and bright towards the sun, where the air is thick.
    vec2 side = normalize(ray.xz + 1e-5) * normalize(sunDirection.xz + 1e-5);
    light += sunColour.rgb * vec3(0.10, 0.06, 0.02) * exp(-max(ray.y, 0.0) * 5.0) * (0.5 + 0.5 * (side.x + side.y)) * _SunDisk;
    light = mix(light, _GroundColor.rgb, smoothstep(0.0, -0.25, ray.y));
    float near = max(dot(ray, sunDirection.xyz), 0.0);
    light += sunColour.rgb * _SunDisk * (pow(near, 24.0) * 0.12 + smoothstep(0.9985, 0.9993, near) * 4.0);
    result = vec4(light * _Exposure, 1.0);
    if (clock.z > 0.5) result.rgb = tone(result.rgb);
}
#endif
