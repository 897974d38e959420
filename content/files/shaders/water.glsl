//! shader KerfuffleZoo/Surface/Water
//! queue 2600
//! state _SrcBlend 1, _DstBlend 0, _ZWrite 1, _Cull 0
// Bath water. The surface is level, as the physics has it: waves only bend the light.
#include "surface"
#include "behind"

uniform vec4 _ShallowColor; // colour 0.72 0.93 0.95 1
uniform vec4 _DeepColor; // colour 0.2 0.55 0.68 1
uniform vec4 _FoamColor; // colour 1 1 1 1
// The offsets carry the broad waves and the ripples of light, in metres.
uniform vec4 _MainTex_ST; // 1 1 0 0
uniform vec4 _DetailAlbedoMap_ST; // 1 1 0 0

#ifdef FRAGMENT
const float RIM = 0.17;

vec2 wave(vec2 at, vec2 way, float speed) { return normalize(way) * cos(dot(at, way) + clock.x * speed); }

vec2 slopeAt(vec2 at) {
    vec2 broad = at * _MainTex_ST.xy + _MainTex_ST.zw, fine = at * _DetailAlbedoMap_ST.xy + _DetailAlbedoMap_ST.zw;
    vec2 slope = wave(broad, vec2(1.3, 0.5), 0.9) + wave(broad, vec2(-0.6, 1.7), 1.1);
    fine += slope * 0.22;
    return slope * 0.035 + (wave(fine, vec2(3.1, -2.3), 1.7) + wave(fine, vec2(-3.9, -1.6), 1.4) + wave(fine, vec2(0.7, 4.9), 2.0)) * 0.028;
}

#include "lightnet"

float ripples(vec2 at) { return lightNet(at * _DetailAlbedoMap_ST.xy + _DetailAlbedoMap_ST.zw); }

float touch(vec3 point) { return 1.0 - smoothstep(RIM * 0.3, RIM * 1.3, distance(point, position)); }

// How much of what lies round this point of the surface pierces it. Looking round finds the flanks of things too.
float foamAt(vec2 here) {
    vec4 spot = viewProjection * vec4(position + normalize(corners[1].xyz - corners[0].xyz) * RIM, 1.0);
    vec2 reach = abs(spot.x / spot.w * 0.5 + 0.5 - here.x) * vec2(1.0, screen.x * screen.w * max(abs(normalize(eye.xyz - position).y), 0.3));
    float sum = 0.0;
    for (int i = 0; i < 12; i++) {
        float angle = float(i) * 2.39996;
        sum += touch(pointBehind(here + reach * vec2(cos(angle), sin(angle)) * sqrt((float(i) + 0.5) / 12.0) * 0.8));
    }
    return smoothstep(0.0, 4.5, sum);
}

// The sun mostly stands behind the viewer, where no true glint is seen: these are round spots that swell and go.
float twinkle(vec2 at) {
    vec2 cell = floor(at / 1.1), luck = fract(sin(vec2(dot(cell, vec2(12.99, 78.23)), dot(cell, vec2(39.35, 11.14)))) * 437.585);
    float size = 0.09 * (sin(clock.x * (0.8 + luck.x) + luck.y * 40.0) - 0.6) / 0.4;
    return size > 0.0 ? 1.0 - smoothstep(size * 0.5, size, distance(at, (cell + 0.15 + 0.7 * luck) * 1.1)) : 0.0;
}

float glint(vec3 n, vec3 view, vec3 towards) { return smoothstep(0.9988, 0.9994, dot(reflect(-view, n), towards)); }

void main() {
    const vec3 up = vec3(0.0, 1.0, 0.0);
    vec3 view = normalize(eye.xyz - position);
    float far = distance(eye.xyz, position), calm = 1.0 / (1.0 + far * far / 3600.0);
    vec2 here = gl_FragCoord.xy * screen.zw, slope = slopeAt(position.xz) * calm;
    vec3 n = normalize(vec3(-slope.x, 1.0, -slope.y));
    float shade = sunlight(up);
    vec3 day = ambientSky.rgb + sunColour.rgb * max(sunDirection.y, 0.0) * mix(0.35, 1.0, shade);
    vec3 shine = sunColour.rgb * shade * (glint(n, view, sunDirection.xyz) * 1.5 + twinkle(position.xz + slope) * calm * calm * 0.8);
#ifdef LAMPS
    for (int i = 0; i < lightCount; i++) {
        vec3 towards;
        vec3 lamp = lampLight(i, up, towards);
        day += lamp * max(towards.y, 0.0);
        shine += lamp * (glint(n, view, towards) * 4.0 + pow(max(dot(reflect(-view, n), towards), 0.0), 60.0) * 0.5);
    }
#endif

    // What lies below wobbles, the more the deeper; what stands before the water must not.
    vec3 straight = pointBehind(here);
    vec2 bent = here + slope * clamp(position.y - straight.y, 0.0, 1.0) * 1.1 / far;
    vec3 below = pointBehind(bent);
    if (below.y > position.y) {
        bent = here;
        below = straight;
    }
    float depth = max(position.y - below.y, 0.0), way = mix(depth, distance(below, position), 0.3);
    vec3 seen = lightBehind(bent) * (1.0 + 0.55 * ripples(below.xz + below.y * 0.3) * smoothstep(0.05, 0.6, depth) * calm);
    seen *= pow(_ShallowColor.rgb, vec3(0.55 + min(way, 3.0) * 0.22));
    float murk = 1.0 - 0.84 * exp(-way * 0.27 - way * way * 0.035);
    vec3 own = mix(_ShallowColor.rgb * 0.6, _DeepColor.rgb, smoothstep(0.0, 1.3, way) * 0.5 + 0.5);
    // The water's own colour takes little of the light's, or a sunset would turn it to mud.
    vec3 light = mix(seen, own * mix(day, vec3(max(max(day.r, day.g), day.b)), 0.75) * 0.8, murk);
    light += _ShallowColor.rgb * day * 0.06 * ripples(position.xz * 0.6 + 7.0) * calm;

    vec3 ray = reflect(-view, n);
    vec3 sky = mix(hazeColour.rgb, hazeSky.rgb, smoothstep(0.0, 0.5, ray.y));
    light = mix(light, sky, 0.02 + 0.7 * pow(1.0 - abs(dot(n, view)), 9.0)) + shine;

    float foam = foamAt(here);
    result = finish(mix(light, _FoamColor.rgb * day * 0.85, foam * 0.9), 1.0, true);
}
#endif
