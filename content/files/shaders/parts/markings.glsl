// The patches, stripes and stitches of a cub, painted for each pixel in the space in which its piece was modelled.
// The numbers follow Marking.cs.
const int HEAD = 1, TORSO = 2, MITTEN = 3, THUMB = 4, LEG = 5, ROUND_EAR = 6, FLOPPED_EAR = 7, TAIL = 8, BEAD = 9, THREAD = 10;

// Each from 0 to 1. The stripe stands out against the crew's colour, the stitch against a pale patch; a nook gets little light.
struct Marks { float pale, stripe, stitch, blush, nook; };

float softness = 0.002;
float inside(float distance) { return smoothstep(softness, -softness, distance); }
float oval(vec2 p, vec2 radii) { return (length(p / radii) - 1.0) * min(radii.x, radii.y); }
float line(vec2 p, vec2 a, vec2 b, float radius) {
    return length(p - a - (b - a) * clamp(dot(p - a, b - a) / dot(b - a, b - a), 0.0, 1.0)) - radius;
}
float streak(float x, float y, float wide, float thick) {
    return abs(y) - thick * sqrt(max(1.0 - x * x / (wide * wide), 0.0)) + max(abs(x) - wide * 0.97, 0.0) * 2.0 + 0.002;
}
float brightness(vec3 shown) { return dot(shown, vec3(0.3, 0.59, 0.11)); }

// How far a crew is too dark for darker stripes and for bead eyes.
float gloom(vec3 crew) { return smoothstep(0.62, 0.46, max(max(crew.r, crew.g), crew.b)) * smoothstep(0.4, 0.3, brightness(crew)); }

Marks paintHead(vec3 p, vec3 both, vec3 crew) {
    Marks marks = Marks(0.0, 0.0, 0.0, 0.0, 0.0);
    float front = step(0.0, p.z);
    marks.pale = inside(oval(p.xy - vec2(0.0, -0.118), vec2(0.152, 0.094))) * front;
    marks.blush = smoothstep(0.066, 0.036, length((both - vec3(0.275, -0.128, 0.228)) * vec3(1.0, 1.35, 1.0))) * 0.62;
    float over = atan(p.y, -p.z) * 0.3;
    marks.stripe = inside(min(streak(p.x, abs(over - 0.16) - 0.11, 0.11, 0.024), streak(p.x, over - 0.16, 0.16, 0.027)));
    // One patch round an eye, like a shiner. A dark cub has pale rings round both, or its eyes would be lost.
    vec2 eye = p.xy - vec2(0.205, -0.012);
    float shiner = inside(oval(vec2(eye.x * 0.8 + eye.y * 0.6, eye.y * 0.8 - eye.x * 0.6), vec2(0.104, 0.088))) * front;
    marks.stripe = max(marks.stripe, shiner * 0.8);
    marks.pale = max(marks.pale, inside(oval(both.xy - vec2(0.205, -0.026), vec2(0.074, 0.078))) * front * gloom(crew) * 0.55);
    marks.nook = smoothstep(-0.2, -0.29, p.y) * 0.5;
    return marks;
}

Marks paint(int marking, vec3 p, float pixel, vec3 crew) {
    softness = 0.0015 + pixel * 0.4;
    vec3 both = vec3(abs(p.x), p.yz);
    if (marking == HEAD) return paintHead(p, both, crew);

    Marks marks = Marks(0.0, 0.0, 0.0, 0.0, 0.0);
    if (marking == TORSO) {
        marks.pale = inside(oval(vec2(p.x * (1.0 + (p.y - 0.54) * 0.7), p.y - 0.52), vec2(0.158, 0.16))) * step(0.0, p.z);
        float bow = p.y + p.x * p.x * 0.8;
        marks.stripe = inside(min(streak(p.x, bow - 0.75, 0.12, 0.024), streak(p.x, bow - 0.645, 0.16, 0.027))) * step(p.z, 0.0);
        marks.nook = smoothstep(0.73, 0.88, p.y) * 0.7;
    } else if (marking == MITTEN) {
        marks.pale = inside(p.y - 0.062);
        float fingers = inside(line(vec2(abs(p.z + 0.005), p.y), vec2(0.036, -0.2), vec2(0.038, -0.05), 0.004));
        marks.stitch = fingers * inside(line(vec2(-p.x, p.y), vec2(0.0, -0.14), vec2(0.06, -0.115), 0.03)) * 0.5;
    } else if (marking == THUMB) {
        marks.pale = 1.0;
    } else if (marking == LEG) {
        float sole = step(p.y, 0.02);
        float cap = inside(0.105 + p.y * p.y * 5.2 + p.x * p.x * 2.2 - p.z);
        marks.pale = max(cap, sole * inside(oval(p.xz - vec2(0.0, 0.04), vec2(0.092, 0.125))));
        float beans = min(length(both.xz - vec2(0.05, 0.088)), length(both.xz - vec2(0.0, 0.112))) - 0.022;
        float toes = inside(line(both.xy, vec2(0.036, 0.025), vec2(0.036, 0.072), 0.0042)) * step(0.12, p.z);
        marks.stitch = max(sole * inside(min(oval(p.xz - vec2(0.0, 0.005), vec2(0.052, 0.048)), beans)), toes * 0.6);
    } else if (marking == ROUND_EAR) {
        marks.pale = inside(length(p.xy) - 0.06) * step(0.0, p.z);
        marks.blush = marks.pale * 0.5;
    } else if (marking == FLOPPED_EAR) {
        marks.stripe = 0.8;
    } else if (marking == TAIL) {
        marks.pale = inside(min(abs(p.y - 0.085) - 0.017, abs(p.y - 0.165) - 0.019));
        marks.stripe = inside(0.184 - p.y) * 0.8;
    }
    return marks;
}

// All colours follow from the crew's. A white cub's patches are cream, a black one's stripes are lighter than it is.
vec3 dye(vec3 crew, Marks marks) {
    float snowy = smoothstep(0.72, 0.9, min(min(crew.r, crew.g), crew.b));
    vec3 pale = mix(mix(crew, vec3(1.0, 0.99, 0.95), 0.72), vec3(0.98, 0.86, 0.73), snowy);
    vec3 darker = pow(crew, vec3(1.25)) * mix(vec3(0.72, 0.64, 0.72), vec3(0.62, 0.65, 0.74), snowy);
    vec3 stripe = mix(darker, crew * 1.25 + 0.15, gloom(crew));
    // Pink would not show on a red cheek.
    vec3 blush = mix(vec3(1.0, 0.5, 0.55), vec3(1.0, 0.72, 0.68), smoothstep(0.7, 0.8, crew.r) * smoothstep(0.7, 0.55, crew.g));
    return mix(mix(mix(mix(crew, stripe, marks.stripe), pale, marks.pale), darker, marks.stitch), blush, marks.blush);
}
