#include "common.glsl"
in vec3 wp, wn, op;
in vec2 uv; // u names the part: below 0.5 the slot of the cover, then the wall, above 1.5 the floor
in vec4 col;
out vec4 o;
uniform float floorHeight;
uniform vec3 leftDie, rightDie;

// A soft dark patch below a die, wider and paler the higher it flies.
float contact(vec3 die) {
  float far = max(die.y - floorHeight - 0.031, 0.0);
  float r = length(max(abs(wp.xz - die.xz + KEY.xz / KEY.y * far) - 0.018, 0.0));
  return 1.0 - 0.72 * exp(-r * r / (0.00012 + far * far * 0.12)) / (1.0 + far * 14.0);
}

void main() {
  if (uv.x < 0.5) { o = vec4(0.03, 0.05, 0.045, 1.0); return; }
  float depth = clamp((wp.y - floorHeight) / 0.05, 0.0, 1.0), d = max(dot(normalize(wn), KEY), 0.0);
  vec3 c = vec3(0.10, 0.045, 0.022) * (0.35 + 0.9 * depth + d * 0.6);
  if (uv.x > 1.5) {
    vec2 q = abs(wp.xz) / 0.0915;
    float edge = max(q.x, q.y);
    c = vec3(0.027, 0.1575, 0.1275) * mix(1.0, 0.45, smoothstep(0.55, 1.0, edge));
    c += vec3(0.24, 0.144, 0.04) * smoothstep(0.012, 0.004, abs(edge - 0.86)); // a fine gold line
    c *= contact(leftDie) * contact(rightDie);
  }
  o = vec4(sqrt(c), 1.0);
}
