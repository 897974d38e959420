// A net of soft, wandering lines, from 0 to 1.
float lightNet(vec2 at) {
    at *= 1.9;
    float time = clock.x * 0.55;
    at += 0.55 * sin(at.yx * vec2(0.83, 0.71) + vec2(time, -time * 1.2)) + 0.2 * sin(at.yx * 1.9 - time * 1.4);
    float net = sin(at.x + time * 0.5) + sin(at.y * 0.87 - at.x * 0.5 - time * 0.4) + sin(-at.y * 0.87 - at.x * 0.5 + time * 0.7);
    return 1.0 - smoothstep(0.0, 0.62, abs(net));
}
