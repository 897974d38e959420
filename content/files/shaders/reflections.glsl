//! shader Hidden/KerfuffleZoo/Reflections
//! keywords _TEST _RESOLVE _REPROJECT _COMPOSITE
#include "full"

uniform sampler2D _MainTex;
uniform sampler2D _Noise;
uniform sampler2D _Test;
uniform sampler2D _History;
uniform sampler2D _Resolve;
uniform sampler2D _CameraGBufferTexture1;
uniform sampler2D _CameraGBufferTexture2;
uniform sampler2D _CameraReflectionsTexture;
uniform mat4 _ViewMatrix;
uniform mat4 _InverseViewMatrix;
uniform mat4 _InverseProjectionMatrix;
uniform mat4 _ScreenSpaceProjectionMatrix;
// Vignette, distance fade, longest ray, last mip; aspect, tiles of noise, thickness, steps.
uniform vec4 _Params; // 0.5 0.5 100 0
uniform vec4 _Params2; // 1 1 8 16

#ifdef FRAGMENT
// The sky mirrors nothing, and the G-buffer holds nothing for it.
float mirrors(vec2 at) { return texture(sceneDepth, at).r < 1.0 ? texture(_CameraReflectionsTexture, at).r : 0.0; }

// What a pixel shows, in the camera's space.
vec3 seenAt(vec2 at) {
    at = (floor(at * screen.xy) + 0.5) * screen.zw;
    vec4 point = _InverseProjectionMatrix * vec4(vec3(at, texture(sceneDepth, at).r) * 2.0 - 1.0, 1.0);
    return point.xyz / point.w;
}

#if defined(_TEST)
// A point of the camera's space: its place in the picture, and one over its distance, both of which run evenly along a ray.
vec3 projected(vec3 point) {
    vec4 texel = _ScreenSpaceProjectionMatrix * vec4(point, 1.0);
    return vec3(texel.xy / texel.w / (_Params2.y * float(textureSize(_Noise, 0).x)), 1.0 / point.z);
}

float behind(vec3 at) { return 1.0 / at.z - alongAt(at.xy) * 1.004; }

// Where the mirrored ray meets something, how much of the longest ray that took, and 1 if it does at all.
void main() {
    result = vec4(0.0);
    if (mirrors(place) <= 0.0 || _Params.z <= 0.0) return;
    vec3 n = mat3(_ViewMatrix) * texture(_CameraGBufferTexture2, place).xyz, origin = seenAt(place);
    vec3 ray = reflect(normalize(origin), n);
    origin += n * origin.z * 0.002;
    float reach = ray.z < 0.0 ? min(_Params.z, (gaze.w * 2.0 - origin.z) / ray.z) : _Params.z;
    vec3 start = projected(origin), way = projected(origin + ray * reach) - start;
    vec2 room = (step(0.0, way.xy) - start.xy) / (way.xy + 1e-9);
    way *= min(min(room.x, room.y), 1.0);

    float jitter = fract(texture(_Noise, place * _Params2.y).r + clock.y * 37.0), before = 0.0;
    bool wasInFront = true;
    for (float i = 0.0; i < _Params2.w; i++) {
        // Short steps first: where a thing stands on its mirror image, a gap would show most.
        float now = pow((i + 0.25 + 0.75 * jitter) / _Params2.w, 1.6);
        bool inFront = behind(start + way * now) <= 0.0;
        if (wasInFront && !inFront) {
            float far = now;
            for (int halving = 0; halving < 6; halving++) {
                float middle = (before + far) * 0.5;
                if (behind(start + way * middle) > 0.0) far = middle;
                else before = middle;
            }
            vec3 hit = start + way * far;
            if (behind(hit) < _Params2.z * 0.002 / hit.z && texture(sceneDepth, hit.xy).r < 1.0) {
                result = vec4(hit.xy, distance(seenAt(hit.xy), origin) / _Params.z, 1.0);
                return;
            }
        }
        wasInFront = inFront;
        before = now;
    }
}
#elif defined(_RESOLVE)
// The light that was met, multiplied by how far it is to be trusted.
void main() {
    vec4 hit = texture(_Test, place);
    vec2 inward = min(hit.xy, 1.0 - hit.xy) * vec2(_Params2.x, 1.0) / max(_Params.x * 0.3, 1e-3);
    float trust = hit.w * smoothstep(0.0, 1.0, inward.x) * smoothstep(0.0, 1.0, inward.y);
    trust *= 1.0 - smoothstep(1.0 - max(_Params.y, 1e-3), 1.0, hit.z);
    result = vec4(min(texture(_MainTex, hit.xy).rgb, 4.0), 1.0) * trust;
}
#elif defined(_REPROJECT)
// The last frame counts only as far as this one agrees with it nearby, so nothing leaves a trail.
void main() {
    vec2 texel = 1.0 / vec2(textureSize(_MainTex, 0));
    vec4 now = texture(_MainTex, place), least = now, most = now;
    for (int i = 0; i < 4; i++) {
        vec4 near = texture(_MainTex, place + texel * vec2(i < 2 ? -0.7 : 0.7, (i & 1) == 0 ? -0.7 : 0.7));
        least = min(least, near);
        most = max(most, near);
    }
    result = mix(now, clamp(texture(_History, place), least, most), 0.8);
}
#else
void main() {
    result = texture(_MainTex, place);
    float amount = mirrors(place);
    if (amount <= 0.0) return;
    vec4 surface = texture(_CameraGBufferTexture2, place);
    vec3 view = mat3(_InverseViewMatrix) * normalize(-seenAt(place));
    float grazing = pow(1.0 - clamp(dot(surface.xyz, view), 0.0, 1.0), 3.0);
    vec3 share = amount * mix(texture(_CameraGBufferTexture1, place).rgb, vec3(1.0), 0.2 + 0.8 * grazing);
    vec4 mirrored = textureLod(_Resolve, place, clamp((1.0 - surface.w) * 1.3, 0.0, 1.0) * max(_Params.w, 0.0));
    result.rgb = result.rgb * (1.0 - share * mirrored.a) + mirrored.rgb * share;
}
#endif
#endif
