//! shader Toybox/Sky
#include "full"

uniform vec4 _SkyTint; // colour 0.24 0.57 0.95 1
uniform vec4 _HorizonColor; // colour 0.76 0.90 0.98 1
uniform vec4 _GroundColor; // colour 0.78 0.8 0.82 1
uniform vec4 _CloudColor; // colour 1 0.99 0.97 1
uniform float _Exposure; // 1
uniform float _SunDisk; // 1
uniform float _Clouds; // 0
uniform float _Stars; // 0
// How far the horizon lies below the camera's level, as a sine: a small world curves away, so that a camera that looks down sees
// sky.
uniform float _Dip; // 0

#ifdef FRAGMENT
#include "noise"

const float TURN = 6.2831853;

// A sky with little exposure is a night sky, whatever its colours.
float nightly() { return 1.0 - smoothstep(0.1, 0.25, _Exposure); }

// A ring of clouds: heaps of round puffs with flat bases. The position is in turns round the viewer, and up from the ring's base.
vec3 cloudRing(vec3 light, vec2 at, float count, float thin) {
    at *= count;
    float cell = mod(floor(at.x), count);
    vec4 dice = hash4(cell * 7.0 + count * 3.0 + vec4(1.0, 230.0, 470.0, 810.0));
    vec2 spot = (vec2(fract(at.x) - 0.5, at.y) - vec2(dice.y * 0.2 - 0.1, dice.z * 0.3)) / (0.24 + 0.13 * dice.w);
    if (dice.x > _Clouds * 1.5 || spot.y > 1.0 || spot.y < -0.2) return light;
    vec4 sizes = vec4(0.2, 0.36, 0.3, 0.17) + hash4(cell * 13.0 + vec4(5.0, 150.0, 390.0, 720.0)) * 0.15;
    vec4 x = spot.x - vec4(-0.68, -0.24, 0.27, 0.7), y = spot.y - sizes * 0.62;
    vec4 inside = sizes - sqrt(x * x + y * y);
    float depth = max(max(inside.x, inside.y), max(inside.z, inside.w));
    float cover = smoothstep(0.0, 0.06, depth) * smoothstep(-0.1, 0.05, spot.y);
    vec3 cloud = mix(mix(_CloudColor.rgb, _SkyTint.rgb, 0.3), _CloudColor.rgb, smoothstep(-0.05, 0.45, spot.y + 0.15 - depth * 0.6));
    return mix(light, mix(cloud, _SkyTint.rgb * 3.0, nightly()), cover * thin);
}

float stars(vec2 at) {
    at *= 150.0;
    vec2 cell = floor(at);
    vec4 dice = hash4(cell.x + cell.y * 157.0 + vec4(0.0, 310.0, 640.0, 970.0));
    vec2 off = abs(at - cell - 0.25 - dice.xy * 0.5) / (0.035 + 0.1 * dice.z * dice.z * dice.z);
    float twinkle = 0.75 + 0.25 * sin(clock.x * (1.0 + dice.x * 2.0) + dice.y * 40.0);
    return step(0.55, dice.w) * (1.0 - smoothstep(0.7, 1.5, sqrt(off.x) + sqrt(off.y))) * twinkle;
}

void main() {
    vec3 ray = normalize(rayAt(place));
    float up = ray.y + _Dip;
    vec3 light = mix(mix(_HorizonColor.rgb, _SkyTint.rgb * 2.5, nightly()), _SkyTint.rgb, 1.0 - pow(1.0 - clamp(up, 0.0, 1.0), 5.0 + 14.0 * _Dip));
    // Warm and bright towards the sun, where the air is thick.
    vec2 side = normalize(ray.xz + 1e-5) * normalize(sunDirection.xz + 1e-5);
    light += sunColour.rgb * vec3(0.10, 0.06, 0.02) * exp(-max(up, 0.0) * 5.0) * (0.5 + 0.5 * (side.x + side.y)) * _SunDisk;
    float near = max(dot(ray, sunDirection.xyz), 0.0);
    light += sunColour.rgb * _SunDisk * (pow(near, 24.0) * 0.12 + smoothstep(0.9985, 0.9993, near) * 4.0);

    vec2 at = vec2(atan(ray.x, ray.z), asin(clamp(up, -1.0, 1.0))) / TURN;
    float starry = max(_Stars, nightly());
    if (starry > 0.0) light += vec3(1.0, 0.95, 0.8) * stars(at) * starry * smoothstep(0.02, 0.12, up) / max(_Exposure, 0.01);
    if (_Clouds > 0.0) {
        light = cloudRing(light, at + vec2(clock.x * 0.0001, -0.004), 31.0, 0.6);
        light = cloudRing(light, at + vec2(clock.x * 0.0002, -0.016), 19.0, 0.85);
        light = cloudRing(light, at + vec2(clock.x * 0.0003, -0.042), 11.0, 0.95);
    }
    // The far ground ends in the haze, and so does the sky.
    light = mix(light * _Exposure, hazeColour.rgb, 1.0 - smoothstep(-0.03, 0.045, up));
    result = vec4(mix(light, _GroundColor.rgb * _Exposure, smoothstep(0.3, 0.9, -up)), 1.0);
    if (clock.z > 0.5) result.rgb = tone(result.rgb);
}
#endif
