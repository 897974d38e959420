//! shader KZMateriales/KZDiamante
//! queue 2000
// A cut stone. Where the surface looks the same way at rest it is one facet, so the facets turn with the limbs.
#ifdef VERTEX
#define main placeVertex
#endif
#include "skin"

#ifdef VERTEX
#undef main
out vec3 restNormal;
out mat3 turn;

void main() {
    placeVertex();
    restNormal = inNormal;
#ifdef SKINNED
    int bone = int(inBones.x) * 3;
    turn = transpose(mat3(bones[bone].xyz, bones[bone + 1].xyz, bones[bone + 2].xyz));
#else
    turn = mat3(world);
#endif
}
#endif

#ifdef SHADED
in vec3 restNormal;
in mat3 turn;

const int FACETS = 44;

void main() {
    // The facets lie on a spiral over the sphere; the two nearest give the edge between them.
    vec3 rest = normalize(restNormal), facet = rest, next = rest;
    float best = -1.0, second = -1.0, number = 0.0;
    for (int i = 0; i < FACETS; i++) {
        float y = 1.0 - (2.0 * float(i) + 1.0) / float(FACETS), angle = float(i) * 2.39996;
        vec3 way = vec3(cos(angle), 0.0, sin(angle)) * sqrt(1.0 - y * y) + vec3(0.0, y, 0.0);
        float near = dot(way, rest);
        if (near > best) { second = best; next = facet; best = near; facet = way; number = float(i); }
        else if (near > second) { second = near; next = way; }
    }
    float edge = smoothstep(0.006 + fwidth(best - second), 0.0, best - second);

    vec3 n = normalize(turn * facet), view = normalize(eye.xyz - position);
    float shade = sunlight(normalize(normal));
    vec3 chance = random(vec3(number * 17.0, 3.0, 91.0));
    // Behind each facet one sees others, split into colours.
    vec3 inner = refract(-view, n, 0.6) * 5.0 + piecePlace() * 6.0 + chance * 9.0;
    float shard = random(floor(vec3(inner.x + inner.y, inner.y - inner.z, number)) * 13.0).x;
    float bright = 0.5 + 0.5 * sin(dot(reflect(-view, n), vec3(4.0, 6.0, 3.0)) + chance.x * 6.3);
    vec3 stone = mix(vec3(0.08, 0.36, 0.8), vec3(0.72, 0.95, 1.0), bright * 0.65 + shard * 0.35);
    stone += 0.2 * cos(6.3 * (chance.y + shard + vec3(0.0, 0.33, 0.67))) * step(0.7, shard);

    vec3 around = skyLight(n) + directLight(n, shade) * 0.45;
    vec3 light = mix(stone * 1.25, vec3(1.5), edge * 0.6) * around + highlight(n, view, shade, 30.0) * 0.6;
    float glint = pow(max(sin(clock.x * (1.2 + chance.z) + chance.x * 40.0), 0.0), 90.0);
    result = finish(light + glint * around * 1.8, 1.0);
}
#endif
