// The vertex stage of all surfaces, and the functions that light them.
#include "frame"

#ifdef SKINNED
layout(std140) uniform Bones { vec4 bones[384]; };
#endif
uniform mat4 world;

#ifdef VERTEX
// The positions must match exactly, because the G-buffer's variant is tested against the depths of the plain one.
invariant gl_Position;
layout(location = 0) in vec3 inPosition;
layout(location = 1) in vec3 inNormal;
layout(location = 2) in vec4 inTangent;
layout(location = 3) in vec2 inCoordinates;
layout(location = 4) in vec4 inColour;
layout(location = 6) in uvec4 inBones;
layout(location = 7) in vec4 inWeights;

out vec3 position;
out vec3 normal;
out vec4 tangent;
out vec2 coordinates;
out vec4 colour;

#ifdef SECOND_COORDINATES
layout(location = 5) in vec2 inCoordinates2;
out vec2 coordinates2;
#endif

#ifdef OWN_COORDINATES
// See OwnPoint.cs: the position in the piece and the kind of face; the position on that face and half its size.
layout(location = 10) in vec4 inOwn;
layout(location = 11) in vec4 inOwnFace;
out vec3 own;
out vec2 ownSpot;
flat out vec3 ownFace;
#endif

#ifdef SKINNED
void blend(inout vec4 x, inout vec4 y, inout vec4 z, uint bone, float weight) {
    int at = int(bone) * 3;
    x += bones[at] * weight;
    y += bones[at + 1] * weight;
    z += bones[at + 2] * weight;
}
#endif

#ifdef DISPLACED
// A shader that defines DISPLACED gives here the position at which a point of the world is drawn. Normals and bounds do not change.
vec3 displaced(vec3 at);
#endif

void main() {
#ifdef SKINNED
    vec4 x = vec4(0.0), y = vec4(0.0), z = vec4(0.0);
    blend(x, y, z, inBones.x, inWeights.x);
    blend(x, y, z, inBones.y, inWeights.y);
    blend(x, y, z, inBones.z, inWeights.z);
    blend(x, y, z, inBones.w, inWeights.w);
    vec4 at = vec4(inPosition, 1.0);
    position = vec3(dot(x, at), dot(y, at), dot(z, at));
    normal = vec3(dot(x.xyz, inNormal), dot(y.xyz, inNormal), dot(z.xyz, inNormal));
    tangent = vec4(dot(x.xyz, inTangent.xyz), dot(y.xyz, inTangent.xyz), dot(z.xyz, inTangent.xyz), inTangent.w);
#else
    position = (world * vec4(inPosition, 1.0)).xyz;
    // Dividing by the squared scale keeps normals correct below uneven scales.
    vec3 scales = vec3(dot(world[0].xyz, world[0].xyz), dot(world[1].xyz, world[1].xyz), dot(world[2].xyz, world[2].xyz));
    normal = mat3(world) * (inNormal / max(scales, 1e-12));
    // A mesh that is scaled flat has no normal; mostly it lies on the ground.
    if (dot(normal, normal) == 0.0) normal = vec3(0.0, 1.0, 0.0);
    tangent = vec4(mat3(world) * inTangent.xyz, inTangent.w);
#endif
#ifdef DISPLACED
    position = displaced(position);
#endif
    coordinates = inCoordinates;
#ifdef SECOND_COORDINATES
    coordinates2 = inCoordinates2;
#endif
#ifdef OWN_COORDINATES
    own = inOwn.xyz;
    ownSpot = inOwnFace.xy;
    ownFace = vec3(inOwnFace.zw, inOwn.w);
#endif
    colour = vec4(toLight(inColour.rgb), inColour.a);
    gl_Position = viewProjection * vec4(position, 1.0);
}
#endif

#ifdef FRAGMENT
in vec3 position;
in vec3 normal;
in vec4 tangent;
in vec2 coordinates;
in vec4 colour;
#ifdef SECOND_COORDINATES
in vec2 coordinates2;
#endif
#ifdef OWN_COORDINATES
in vec3 own;
in vec2 ownSpot;
flat in vec3 ownFace;
#endif
layout(location = 0) out vec4 result;
#ifdef GBUFFER
layout(location = 1) out vec4 resultMirror;
layout(location = 2) out vec4 resultNormal;
layout(location = 3) out vec4 resultReflections;
#endif

// For reflections: a reflective surface sets its tint and its smoothness, from 0 to 1, before it calls finish.
vec4 polished = vec4(0.0);

uniform sampler2DShadow sunShadow;
uniform sampler2D groundShade;
uniform sampler2DShadow lightShadow;
uniform float receives;

// Percentage-closer filtering with four bilinear reads: an even, soft edge of three texels without noise.
float softShadow(sampler2DShadow map, vec3 at, vec2 texel) {
#ifdef HARD_SHADOWS
    return texture(map, at);
#else
    vec2 spot = at.xy / texel + 0.5;
    vec2 corner = floor(spot);
    vec2 part = spot - corner;
    corner = (corner - 0.5) * texel;
    vec2 low = 3.0 - 2.0 * part, high = 1.0 + 2.0 * part;
    vec4 off = vec4((2.0 - part) / low - 1.0, part / high + 1.0) * texel.xyxy + corner.xyxy;
    return (low.x * low.y * texture(map, vec3(off.xy, at.z)) + high.x * low.y * texture(map, vec3(off.zy, at.z))
        + low.x * high.y * texture(map, vec3(off.xw, at.z)) + high.x * high.y * texture(map, vec3(off.zw, at.z))) / 16.0;
#endif
}

float sunlight(vec3 n) {
    if (sunDirection.w * receives == 0.0) return 1.0;
    vec2 near = (sunMatrix * vec4(position, 1.0)).xy * sunNear.xy + sunNear.zw;
    bool close = max(abs(near.x), abs(near.y)) < 0.97;
    // The map is read slightly above the surface, which hides its steps.
    float leave = (close ? shadowSizes.y : shadowSizes.x) * (3.0 - 2.0 * clamp(dot(n, sunDirection.xyz), 0.0, 1.0));
    vec3 at = (sunMatrix * vec4(position + n * leave, 1.0)).xyz;
    vec4 tile = close ? sunTiles[0] : sunTiles[1];
    // Points behind everything that casts shadows are in shadow too.
    float shade = softShadow(sunShadow, vec3(at.xy * tile.zw + tile.xy, min(at.z, 1.0)), mapSizes.xy);
    return close ? shade : mix(shade, 1.0, smoothstep(0.92, 1.0, max(abs(at.x), abs(at.y))));
}

// How open ground is to the sky: things close above it darken it.
float openness(vec3 n) {
    if (receives < 0.5 || n.y < 0.1) return 1.0;
    vec3 spot = position * groundSize.xyz + groundPlace.xyz;
    if (any(lessThan(spot.xz, vec2(0.0))) || any(greaterThan(spot.xz, vec2(mapSizes.w)))) return 1.0;
    vec2 cover = texture(groundShade, spot.xz).rg;
    float above = spot.y - cover.y / max(cover.x, 1e-3) * shadowSizes.z;
    float near = clamp(1.0 - above / 0.6, 0.0, 1.0) * smoothstep(-0.09, -0.01, above);
    return 1.0 - clamp(cover.x * 2.8, 0.0, 1.0) * near * near * smoothstep(0.1, 0.7, n.y);
}

vec3 ambient(vec3 n) {
    return mix(ambientSides.rgb, n.y > 0.0 ? ambientSky.rgb : ambientGround.rgb, abs(n.y));
}

// The reflection in a glossy surface: a sky that is bright above, over a soft ground.
vec3 mirrored(vec3 ray) {
    vec3 light = ray.y > 0.0 ? mix(ambientSides.rgb * 1.35, ambientSky.rgb, sqrt(ray.y)) : mix(ambientSides.rgb * 1.35, ambientGround.rgb * 0.8, min(-ray.y * 4.0, 1.0));
    return light * shadowSizes.w;
}

#ifdef LAMPS
uniform ivec4 lights[2];
uniform int lightCount;

// The light of one of the lamps that reach this thing, before it meets the surface.
vec3 lampLight(int number, vec3 n, out vec3 towards) {
    Lamp lamp = lamps[lights[number / 4][number % 4]];
    vec3 way = lamp.place.xyz - position;
    float square = dot(way, way);
    float range = lamp.place.w;
    if (lamp.more.y > 0.5) {
        towards = -lamp.aim.xyz;
        return lamp.colour.rgb;
    }
    towards = way * inversesqrt(max(square, 1e-6));
    float part = square / (range * range);
    float fade = clamp(1.0 - part * part, 0.0, 1.0);
    fade *= fade / max(square, 0.04);
    if (lamp.aim.w > -1.5) fade *= smoothstep(lamp.aim.w, lamp.more.x, dot(-towards, lamp.aim.xyz));
    if (fade <= 0.0 || lamp.colour.w < -0.5 || receives < 0.5) return lamp.colour.rgb * fade;

    int tile = int(lamp.colour.w);
    if (lamp.aim.w < -1.5) {
        vec3 size = abs(way);
        tile += size.x >= size.y && size.x >= size.z ? (way.x < 0.0 ? 0 : 1) : size.y >= size.z ? (way.y < 0.0 ? 2 : 3) : (way.z < 0.0 ? 4 : 5);
    }
    vec4 at = lampMatrices[tile] * vec4(position + n * (0.01 + 0.004 * sqrt(square)), 1.0);
    vec3 spot = at.xyz / at.w * 0.5 + 0.5;
    vec4 place = lampTiles[tile];
    float edge = 3.0 * mapSizes.z;
    spot.xy = clamp(spot.xy * place.zw, edge, place.z - edge) + place.xy;
    return lamp.colour.rgb * (fade * softShadow(lightShadow, spot, mapSizes.zz));
}
#endif

// The last step of every surface: haze for transparent ones (the others get theirs in one pass), tone mapping for stacked cameras.
vec4 finish(vec3 light, float alpha, bool clear) {
#ifdef GBUFFER
    resultMirror = vec4(min(polished.rgb, 1.0), 1.0);
    resultNormal = vec4(normalize(gl_FrontFacing ? normal : -normal), polished.a);
    resultReflections = vec4(smoothstep(0.1, 0.7, polished.a), 0.0, 0.0, 1.0);
#endif
    if (clock.z > 0.5) return vec4(tone(light), alpha);
    if (clear) {
        vec4 air = haze(position);
        light = mix(light, air.rgb, air.a);
    }
    // Bloom would spread a single undefined or infinitely bright pixel over the whole picture.
    return any(isnan(light)) ? vec4(0.0, 0.0, 0.0, 1.0) : vec4(clamp(light, -6e4, 6e4), alpha);
}

vec4 finish(vec3 light, float alpha) {
#ifdef _SURFACE_TYPE_TRANSPARENT
    return finish(light, alpha, true);
#else
    return finish(light, alpha, false);
#endif
}
#endif
