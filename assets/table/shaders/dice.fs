#include "common.glsl"
in vec3 wp, wn, op;
in vec2 uv; // of the well u names the part: below 0.5 the slot of the cover, then the wall, above 1.5 the floor
flat in int stuff; // 0 plate, 1 well, 2 die
flat in vec3 leftDie, rightDie;
flat in float floorHeight;
out vec4 o;

#include "plate.glsl"

// A soft dark patch below a die, wider and paler the higher it flies.
float contact(vec3 die) {
  float far = max(die.y - floorHeight - 0.031, 0.0);
  float r = length(max(abs(wp.xz - die.xz + KEY.xz / KEY.y * far) - 0.018, 0.0));
  return 1.0 - 0.72 * exp(-r * r / (0.00012 + far * far * 0.12)) / (1.0 + far * 14.0);
}

vec3 well(vec3 n) {
  if (uv.x < 0.5) return vec3(0.0009, 0.0025, 0.002);
  float depth = clamp((wp.y - floorHeight) / 0.05, 0.0, 1.0), d = max(dot(n, KEY), 0.0);
  vec3 c = vec3(0.10, 0.045, 0.022) * (0.35 + 0.9 * depth + d * 0.6);
  if (uv.x > 1.5) {
    vec2 q = abs(wp.xz) / 0.0915;
    float edge = max(q.x, q.y);
    c = vec3(0.027, 0.1575, 0.1275) * mix(1.0, 0.45, smoothstep(0.55, 1.0, edge));
    c += vec3(0.24, 0.144, 0.04) * smoothstep(0.012, 0.004, abs(edge - 0.86)); // a fine gold line
    c *= contact(leftDie) * contact(rightDie);
  }
  return c;
}

vec3 die(vec3 n, vec3 v) {
  // 1 on -z, 6 on +z, 2 on -x, 5 on +x, 3 on -y, 4 on +y
  vec3 a = abs(op);
  vec2 p;
  int points;
  if (a.x > a.y && a.x > a.z) { p = op.yz; points = op.x < 0.0 ? 2 : 5; }
  else if (a.y > a.z) { p = op.xz; points = op.y < 0.0 ? 3 : 4; }
  else { p = op.xy; points = op.z < 0.0 ? 1 : 6; }
  p /= 0.031; // half its width

  float radius = points == 1 ? 0.30 : 0.185, d = 9.0;
  vec2 q = abs(p);
  if (points == 1 || points == 3 || points == 5) d = length(p);                               // middle
  if (points >= 4) d = min(d, length(q - 0.48));                                              // four corners
  if (points == 2 || points == 3) d = min(d, min(length(p - 0.46), length(p + 0.46)));        // one diagonal
  if (points == 6) d = min(d, length(vec2(q.x - 0.48, p.y)));
  float e = fwidth(d), pip = 1.0 - smoothstep(radius - e, radius + e, d), bowl = smoothstep(radius, 0.0, d);
  vec3 ink = points == 1 || points == 4 ? vec3(0.60, 0.045, 0.030) : vec3(0.030, 0.090, 0.30);
  vec3 c = mix(decode(vec3(1.0, 0.966, 0.900)), ink * (0.75 + 0.5 * bowl), pip);

  float low = mix(0.45, 1.0, smoothstep(-0.03, 0.030, wp.y));
  float key = max(dot(n, KEY) * 0.85 + 0.15, 0.0);
  vec3 ambient = mix(vec3(0.22, 0.24, 0.22), vec3(0.40, 0.40, 0.39), n.y * 0.5 + 0.5) * low;
  return c * (ambient + key * vec3(0.74, 0.70, 0.62) * low + max(dot(n, FILL), 0.0) * vec3(0.34, 0.34, 0.33) * low)
    + pow(max(dot(n, normalize(KEY + v)), 0.0), 50.0) * 0.30 * (1.0 - pip) + pow(1.0 - max(dot(n, v), 0.0), 4.0) * 0.06;
}

void main() {
  vec3 n = normalize(wn), v = normalize(eye - wp), t = texture(picture0, uv, -0.5).rgb;
  o = vec4(sqrt(stuff == 0 ? exposure * plate(t, n, v) : stuff == 1 ? well(n) : die(n, v)), 1.0);
}
