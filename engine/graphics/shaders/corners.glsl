// Ambient occlusion, the soft shade in corners, for a fragment stage that includes "full".
uniform sampler2D second;

// Reads the half-sized picture so that its dither pattern disappears, without mixing near and far things.
vec3 cornerShade() {
    float along = alongAt(place);
    // Four reads between the pixels average sixteen of them evenly: as many as the pattern has.
    vec2 pixel = 1.0 / vec2(textureSize(second, 0));
    vec2 corner = floor(place / pixel + 0.5) * pixel;
    vec2 sum = vec2(0.0);
    for (int i = 0; i < 4; i++) {
        vec2 seen = texture(second, corner + pixel * vec2(i < 2 ? -1.0 : 1.0, (i & 1) == 0 ? -1.0 : 1.0)).rg;
        sum += vec2(seen.r, 1.0) * (0.001 + max(1.0 - abs(seen.g - along) / (0.05 * along), 0.0));
    }
    return mix(vec3(0.36, 0.33, 0.37), vec3(1.0), sum.r / sum.g);
}
