// Dice and smooth noise from 0 to 1, without textures.
float hash(vec2 p) {
    vec3 q = fract(p.xyx * 0.1031);
    q += dot(q, q.yzx + 33.33);
    return fract((q.x + q.y) * q.z);
}

vec4 hash4(vec4 n) {
    n = fract(n * 0.1031);
    n *= n + 33.33;
    return fract(n * (n + n));
}

float noise(vec2 p) {
    vec2 cell = floor(p), part = p - cell;
    part *= part * (3.0 - 2.0 * part);
    vec4 corners = hash4(cell.x + cell.y * 57.0 + vec4(0.0, 1.0, 57.0, 58.0));
    vec2 rows = mix(corners.xz, corners.yw, part.x);
    return mix(rows.x, rows.y, part.y);
}

float noise(vec3 p) {
    vec3 cell = floor(p), part = p - cell;
    part *= part * (3.0 - 2.0 * part);
    vec4 first = cell.x + cell.y * 57.0 + cell.z * 113.0 + vec4(0.0, 1.0, 57.0, 58.0);
    vec4 corners = mix(hash4(first), hash4(first + 113.0), part.z);
    vec2 rows = mix(corners.xz, corners.yw, part.x);
    return mix(rows.x, rows.y, part.y);
}
