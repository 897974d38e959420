// Random numbers and smooth noise from 0 to 1.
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

// The coefficients that interpolate between the random numbers at a cell's corners: see NoiseTexture.cs.
uniform sampler2D cells;

float inCell(int number, vec2 part) {
    vec4 sum = texelFetch(cells, ivec2(number & 127, number >> 7 & 127), 0);
    return sum.x + sum.y * part.x + (sum.z + sum.w * part.x) * part.y;
}

float noise(vec2 p) {
    vec2 cell = floor(p), part = p - cell;
    return inCell(int(cell.x + cell.y * 57.0), part * part * (3.0 - 2.0 * part));
}

float noise(vec3 p) {
    vec3 cell = floor(p), part = p - cell;
    part *= part * (3.0 - 2.0 * part);
    int number = int(cell.x + cell.y * 57.0 + cell.z * 113.0);
    return mix(inCell(number, part.xy), inCell(number + 113, part.xy), part.z);
}
