#include "common.glsl"
in vec3 wp, wn, op;
in vec2 uv;
in vec4 col;
out vec4 o;
const float HALF = 0.031;

void main() {
  // 1 on -z, 6 on +z, 2 on -x, 5 on +x, 3 on -y, 4 on +y
  vec3 a = abs(op), n = normalize(wn), v = normalize(eye - wp);
  vec2 p;
  int points;
  if (a.x > a.y && a.x > a.z) { p = op.yz; points = op.x < 0.0 ? 2 : 5; }
  else if (a.y > a.z) { p = op.xz; points = op.y < 0.0 ? 3 : 4; }
  else { p = op.xy; points = op.z < 0.0 ? 1 : 6; }
  p /= HALF;

  float radius = points == 1 ? 0.30 : 0.185, d = 9.0;
  vec2 q = abs(p);
  if (points == 1 || points == 3 || points == 5) d = length(p);                               // middle
  if (points >= 4) d = min(d, length(q - 0.48));                                              // four corners
  if (points == 2 || points == 3) d = min(d, min(length(p - 0.46), length(p + 0.46)));        // one diagonal
  if (points == 6) d = min(d, length(vec2(q.x - 0.48, p.y)));
  float e = fwidth(d), pip = 1.0 - smoothstep(radius - e, radius + e, d), bowl = smoothstep(radius, 0.0, d);
  vec3 ink = points == 1 || points == 4 ? vec3(0.60, 0.045, 0.030) : vec3(0.030, 0.090, 0.30);
  vec3 c = mix(decode(vec3(1.0, 0.966, 0.900)), ink * (0.75 + 0.5 * bowl), pip);

  vec2 l = mix(light(wp, n), vec2(1.0), smoothstep(0.0, 0.05, wp.y));
  float low = mix(0.45, 1.0, smoothstep(-0.03, 0.030, wp.y));
  float key = max(dot(n, KEY) * 0.85 + 0.15, 0.0);
  vec3 ambient = mix(vec3(0.22, 0.24, 0.22), vec3(0.40, 0.40, 0.39), n.y * 0.5 + 0.5) * low;
  c = c * (ambient + key * vec3(0.74, 0.70, 0.62) * low + max(dot(n, FILL), 0.0) * vec3(0.34, 0.34, 0.33) * low)
    + pow(max(dot(n, normalize(KEY + v)), 0.0), 50.0) * 0.30 * (1.0 - pip) + pow(1.0 - max(dot(n, v), 0.0), 4.0) * 0.06;
  o = vec4(sqrt(c), 1.0);
}
