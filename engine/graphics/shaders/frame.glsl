// Included by every shader of a camera's picture. The layouts follow FrameData.cs.
#define MOST_LAMPS 16

layout(std140) uniform Camera {
    mat4 viewProjection;
    vec4 eye;          // place, far distance
    vec4 gaze;         // forward, near distance
    vec4 screen;       // width, height, 1 / width, 1 / height
    vec4 clock;        // scaled time, real time, kind of picture (1 straight to the display, -1 before a plain colour), exposure
    vec4 corners[4];   // rays to the far plane's corners, by the far distance: bottom left and right, top left and right
    vec4 lens;         // vignette, colour fringe, grain, 1 for an orthographic camera
    vec4 glow;         // strength, threshold, start and end of the far blur
};

struct Lamp {
    vec4 place;        // place, range
    vec4 colour;       // colour, first shadow tile or -1
    vec4 aim;          // forward, cosine of the outer cone (-2 for a point light)
    vec4 more;         // cosine of the inner cone, 1 for a light without place
};

layout(std140) uniform Light {
    mat4 sunMatrix;    // to the sun's map, from -1 to 1, and to its depths
    vec4 sunNear;      // size and place in there of the closer map, where the action is
    vec4 groundSize;   // the ground map's, from places to where it is read, and to its depths
    vec4 groundPlace;
    vec4 sunDirection; // towards the sun, 1 when it casts shadows
    vec4 sunColour;
    vec4 ambientSky;
    vec4 ambientSides;
    vec4 ambientGround;
    vec4 hazeSky;      // colour of the air high up, strength of the sun's scatter
    vec4 hazeColour;   // colour of the air at the horizon, distance at which it is full
    vec4 hazeHeights;  // height where the air is clear, height where the mist begins, its depth
    vec4 shadowSizes;  // texel of the sun map and of the near map (0 for none) in metres, depth range of the ground map, reflection strength
    vec4 mapSizes;     // 1 / width and 1 / height of the sun's map, 1 / lamp atlas, the part of the ground map in use
    vec4 sunTiles[2];  // corner and size of the near and the far part in the sun's map
    Lamp lamps[MOST_LAMPS];
    mat4 lampMatrices[24];
    vec4 lampTiles[24]; // corner and size in the atlas
};

// Converts display colours to light. Negative values keep their sign and nothing is clamped, so that glow survives.
vec3 toLight(vec3 shown) { return sign(shown) * pow(abs(shown), vec3(2.2)); }
// A cheaper conversion for the pixels of textures, which lie between 0 and 1.
vec3 texelLight(vec3 shown) { return shown * (shown * (shown * 0.305306 + 0.682171) + 0.012523); }
vec3 toDisplay(vec3 light) { return pow(max(light, 0.0), vec3(1.0 / 2.2)); }

// Tone mapping: compresses bright light by its strongest channel alone, so that a colour keeps its hue; only glare turns white.
vec3 tone(vec3 light) {
    const float straight = 0.7;
    light = max(light, 0.0) * clock.w;
    float most = max(max(light.r, light.g), max(light.b, 1e-4));
    float shown = most < straight ? most : 1.0 - (1.0 - straight) * exp((straight - most) / (1.0 - straight));
    return toDisplay(mix(light * (shown / most), vec3(shown), smoothstep(1.2, 6.0, most) * 0.85));
}

// The haze between the eye and a point: its colour, and in alpha how much of the point it hides.
vec4 haze(vec3 point) {
    vec3 way = point - eye.xyz;
    float far = length(way);
    vec3 ray = way / max(far, 1e-4);
    float full = hazeColour.w;
    // The first part of the way is clear: even a trace of bright haze would turn near dark things grey.
    float share = clamp(far / full * 1.12 - 0.12, 0.0, 1.0);
    float high = max(eye.y + ray.y * min(far, full), 0.0);
    float air = share * share * (3.0 - 2.0 * share) * (1.0 - smoothstep(0.0, hazeHeights.x, high));
    float mist = smoothstep(0.0, 1.0, (hazeHeights.y - point.y) / hazeHeights.z);
    vec3 colour = mix(hazeColour.rgb, hazeSky.rgb, smoothstep(0.0, 0.5, ray.y));
    colour += sunColour.rgb * hazeSky.w * pow(max(dot(ray, sunDirection.xyz), 0.0), 8.0);
    return vec4(colour, 1.0 - (1.0 - air) * (1.0 - mist));
}
