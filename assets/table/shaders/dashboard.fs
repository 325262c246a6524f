#include "common.glsl"
in vec3 wp, wn, op;
in vec2 uv;
in vec4 col;
out vec4 o;

void main() {
  vec3 n = normalize(wn), v = normalize(eye - wp), t = texture(picture0, uv, -0.5).rgb, a = decode(t);
  float lit = smoothstep(0.55, 0.9, max(t.r, t.g)); // bright parts of the picture shine by themselves
  vec2 l = light(op, vec3(0.0));
  float shine = pow(max(dot(n, normalize(KEY + v)), 0.0), 60.0) * 0.10 * l.x, d = max(dot(n, KEY) * 0.8 + 0.2, 0.0) * l.x;
  vec3 c = a * mix(vec3(0.42) + d * vec3(0.95, 0.9, 0.8), vec3(1.15), lit) + shine + (1.0 - abs(n.y)) * vec3(0.05, 0.04, 0.03);
  o = vec4(sqrt(exposure * c), 1.0);
}
