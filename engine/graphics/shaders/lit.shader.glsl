//! shader Toybox/Lit
//! queue 2000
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
uniform sampler2D _EmissionMap;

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
    vec3 base = _BaseColor.rgb * toLight(colour.rgb) * toLight(map.rgb);
    vec3 n = normalize(gl_FrontFacing ? normal : -normal);
    vec3 view = normalize(eye.xyz - position);
    float open = openness(n);
    float wrap = 0.15;
    float lit = clamp((dot(n, sunDirection.xyz) + wrap) / (1.0 + wrap), 0.0, 1.0) * sunlight(n) * mix(0.72, 1.0, open);
    vec3 light = base * (sunColour.rgb * lit + ambient(n) * mix(0.3, 1.0, open));
    float shine = pow(max(dot(n, normalize(sunDirection.xyz + view)), 0.0), exp2(2.0 + 7.0 * _Smoothness)) * _Smoothness;
    light += sunColour.rgb * lit * shine * 0.35 * mix(vec3(1.0), base, _Metallic);
    light += _EmissionColor.rgb * toLight(texture(_EmissionMap, place).rgb);
#ifdef _SURFACE_TYPE_TRANSPARENT
    result = finish(light, alpha, true);
#else
    result = finish(light, alpha, false);
#endif
#endif
}
#endif
