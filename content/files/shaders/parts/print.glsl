// The print on a stuff. Print.cs gives the values: its pattern, size, share, and the faces that have it.
uniform vec4 _Print; // 0 1 0.5 63
uniform vec4 _Across; // 1 0 0 0
uniform vec4 _Ink; // colour 0 0 0 1
uniform sampler2D _Picture;

const int STRIPES = 0, CHECKS = 1, GINGHAM = 2, DOTS = 3, BORDER = 4, PICTURE = 5;

// How much of a pixel lies on stripes of period 1; even from afar.
float striped(float at, float share, float blur) {
    vec2 ends = at + share * 0.5 + vec2(-0.5, 0.5) * blur;
    vec2 sums = floor(ends) * share + min(fract(ends), share);
    return mix((sums.y - sums.x) / blur, share, smoothstep(0.3, 0.6, blur));
}

vec4 printed() {
    int design = int(_Print.x);
    float size = _Print.y, share = _Print.z;
    float wanted = (int(_Print.w) & side) != 0 ? 1.0 : 0.0;
    bool round_ = kind >= BAND;
#ifdef _PICTURE
    vec2 halves = ownFace.xy, at = ownSpot;
    // A picture goes on a round thing twice, in front and behind.
    if (round_ && design == PICTURE && size >= 0.0) {
        halves.x *= 0.5;
        at.x -= sign(at.x) * halves.x;
    }
    vec2 span = size > 0.0 ? vec2(size) : size < 0.0 ? halves * 2.0 : vec2(min(halves.x, halves.y) * 1.7);
    if (round_ && design != PICTURE) span = vec2(fitted(size, halves.x));
    span = max(span, 1e-4);
    at /= span;
    // Never clamp a place here: where four pixels read the same one, some drivers answer with "not a number".
    if (design == PICTURE) wanted *= step(max(abs(at.x), abs(at.y)), 0.5);
    vec4 picture = textureGrad(_Picture, at + 0.5, dFdx(ownSpot) / span, dFdy(ownSpot) / span);
    return vec4(texelLight(picture.rgb / max(picture.a, 0.004)), picture.a * wanted);
#else
    // Round a piece the pattern must meet itself.
    float turned = design == STRIPES ? abs(_Across.x) : 1.0;
    vec2 at = ownSpot / size;
    if (round_ && turned > 0.01) at.x = ownSpot.x / (fitted(size / turned, ownFace.x) * turned);
    vec2 blur = max(fwidth(at), 1e-3);
    float cover;
    if (design == STRIPES) {
        cover = striped(dot(at, _Across.xy), share, dot(blur, abs(_Across.xy)));
    } else if (design == DOTS) {
        at.x += floor(at.y + 0.5) * 0.5;
        cover = mix(share * share * 0.8, inside((length(fract(at + 0.5) - 0.5) - share * 0.5) * size / _Scale), seen(size / _Scale * 0.6));
    } else if (design == BORDER) {
        cover = line(edge - size / _Scale, share * 2.0 / _Scale);
    } else {
        float x = striped(at.x + 0.25, 0.5, blur.x), y = striped(at.y + 0.25, 0.5, blur.y);
        cover = design == CHECKS ? x + y - 2.0 * x * y : (x + y) * 0.62 - x * y * 0.24;
    }
    return vec4(_Ink.rgb, cover * _Ink.a * wanted);
#endif
}
