//! shader Toybox/Lit
//! queue 2000
//! depths shape
//! keywords _ALPHATEST_ON _SURFACE_TYPE_TRANSPARENT
//! state _Surface 0, _Blend 0, _SrcBlend 1, _DstBlend 0, _ZWrite 1, _Cull 2
#include "surface"

uniform vec4 _BaseColor; // colour 1 1 1 1
uniform vec4 _EmissionColor; // colour 0 0 0 1
uniform vec4 _BaseMap_ST; // 1 1 0 0
uniform float _Smoothness; // 0.3
uniform float _Metallic; // 0
uniform float _Cutoff; // 0.5
uniform sampler2D _BaseMap;

#ifdef FRAGMENT
void main() {
    vec2 place = coordinates * _BaseMap_ST.xy + _BaseMap_ST.zw;
    vec4 map = texture(_BaseMap, place);
    float alpha = _BaseColor.a * colour.a * map.a;
#ifdef _ALPHATEST_ON
    if (alpha < _Cutoff) discard;
#endif
#ifdef DEPTH_ONLY
    result = vec4(1.0);
#else
    vec3 base = _BaseColor.rgb * colour.rgb * texelLight(map.rgb);
    vec3 n = normalize(gl_FrontFacing ? normal : -normal);
    vec3 view = normalize(eye.xyz - position);
    float open = openness(n);
    float shade = sunlight(n);
    float lit = clamp((dot(n, sunDirection.xyz) + 0.12) / 1.12, 0.0, 1.0) * shade * mix(0.45, 1.0, open);
    vec3 light = base * (1.0 - _Metallic) * (sunColour.rgb * lit + ambient(n) * mix(0.12, 1.0, open));

    // A dull sheen that gets stronger where one looks along the surface.
    vec3 mirror = mix(vec3(0.04), base, _Metallic);
    float grazing = pow(1.0 - clamp(dot(n, view), 0.0, 1.0), 5.0);
    float gloss = exp2(1.0 + 9.0 * _Smoothness);
    float shine = pow(max(dot(n, normalize(sunDirection.xyz + view)), 0.0), gloss) * (gloss + 8.0) / 32.0;
    light += mirror * sunColour.rgb * lit * shine;
    light += (mirror + grazing * 0.3) * _Smoothness * mirrored(reflect(-view, n)) * open;
#ifdef LAMPS
    for (int i = 0; i < lightCount; i++) {
        vec3 towards;
        vec3 lamp = lampLight(i, n, towards);
        light += lamp * base * (1.0 - _Metallic) * clamp((dot(n, towards) + 0.12) / 1.12, 0.0, 1.0);
        light += lamp * mirror * pow(max(dot(n, normalize(towards + view)), 0.0), gloss) * (gloss + 8.0) / 32.0 * max(dot(n, towards), 0.0);
    }
#endif
    light += _EmissionColor.rgb;
    polished = vec4(mirror, _Smoothness);
    result = finish(light, alpha);
#endif
}
#endif
