// The soft vinyl of toys: light runs past the edge of the lit side; a small and a broad highlight; a rim in the sky's colour.
//! depths shape
#include "surface"

uniform vec4 _BaseColor; // colour 1 1 1 1
uniform vec4 _EmissionColor; // colour 0 0 0 1
uniform vec4 _BaseMap_ST; // 1 1 0 0
uniform float _Smoothness; // 0.6
uniform float _Metallic; // 0
uniform sampler2D _BaseMap;

#ifdef FRAGMENT
void main() {
    vec4 map = texture(_BaseMap, coordinates * _BaseMap_ST.xy + _BaseMap_ST.zw);
    float alpha = _BaseColor.a * colour.a * map.a;
#ifdef DEPTH_ONLY
    result = vec4(1.0);
#else
    vec3 base = _BaseColor.rgb * colour.rgb * texelLight(map.rgb);
    vec3 n = normalize(normal);
    vec3 view = normalize(eye.xyz - position);
    float facing = clamp(dot(n, view), 0.0, 1.0);
    float open = openness(n);
    float shade = sunlight(n);

    // Subsurface scattering: light that has travelled through the skin comes out in the skin's own colour, deeper and slightly
    // warmer.
    float across = dot(n, sunDirection.xyz);
    float lit = smoothstep(0.0, 1.0, (across + 0.45) / 1.45) * mix(0.3, 1.0, smoothstep(-0.45, 0.3, across) * shade);
    lit *= mix(shade, 1.0, 0.12);
    vec3 deep = base * base / max(max(base.r, base.g), max(base.b, 0.01));
    vec3 skin = mix(deep * vec3(1.06, 1.0, 0.95), base, smoothstep(0.1, 0.75, lit));
    float white = dot(sunColour.rgb, vec3(0.333));
    vec3 sunny = mix(sunColour.rgb, vec3(white), 0.65);
    vec3 around = ambient(n);
    around = mix(around, vec3(dot(around, vec3(0.333))), 0.65);
    vec3 light = (1.0 - _Metallic) * (skin * sunny * lit + base * around * mix(0.35, 1.0, open));

    vec3 mirror = mix(vec3(0.04), base, _Metallic);
    float grazing = pow(1.0 - facing, 4.0);
    vec3 half_ = normalize(sunDirection.xyz + view);
    float spot = max(dot(n, half_), 0.0);
    float small = smoothstep(0.0, 1.0, pow(spot, 40.0 + 500.0 * _Smoothness * _Smoothness) * 1.6);
    float broad = pow(spot, 14.0);
    light += sunColour.rgb * shade * (small * _Smoothness * mix(vec3(1.0), base, _Metallic) + broad * mix(vec3(0.05), base * 0.5, _Metallic));
    vec3 ray = reflect(-view, n);
    light += (mirror + grazing * 0.45 * _Smoothness) * mirrored(ray) * mix(0.3, 1.0, open);
    // Metal shows only reflections, and the sky alone leaves it dull: it also gets a bright horizon and a cloud round the sun.
    float horizon = smoothstep(-0.08, 0.0, ray.y) * smoothstep(0.55, 0.05, ray.y);
    float cloud = smoothstep(0.78, 0.86, dot(ray, sunDirection.xyz)) * shade;
    vec3 gleam = around * (0.1 + horizon * 1.9) + sunny * (lit * 0.08 + cloud * 0.9 + grazing * 0.5);
    light += _Metallic * mix(base, vec3(1.0), max(horizon * 0.12, cloud * 0.3)) * gleam;
#ifdef LAMPS
    for (int i = 0; i < lightCount; i++) {
        vec3 towards;
        vec3 lamp = lampLight(i, n, towards);
        float soft = smoothstep(0.0, 1.0, (dot(n, towards) + 0.35) / 1.35);
        light += lamp * mix(deep, base, soft) * (1.0 - _Metallic) * soft;
        light += lamp * smoothstep(0.0, 1.0, pow(max(dot(n, normalize(towards + view)), 0.0), 120.0) * 1.6) * _Smoothness * 0.5;
    }
#endif
    light += _EmissionColor.rgb;
    polished = vec4(mix(vec3(0.04), base, _Metallic), _Smoothness * 0.6);
    result = finish(light, alpha);
#endif
}
#endif
