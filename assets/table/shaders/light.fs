#include "common.glsl"
// Baked when a tile has come to rest; picture2 is the height map: red sharp, green soft, blue wide.
in vec2 uv;
out vec4 o;

vec3 heights(vec2 xz) { return texture(picture2, xz / (2.0 * REACH) + 0.5).rgb * HEIGHT; }

// Walks towards the lamp; what stands higher farther away throws a softer shadow.
float key(vec3 p) {
  float shade = 0.0;
  for (int i = 1; i <= 16; i++) {
    float t = 0.0085 * float(i);
    vec3 q = p + KEY / KEY.y * t, h = heights(q.xz);
    shade = max(shade, (mix(h.r, h.g, min(t * 10.0, 1.0)) - q.y + 0.003) / (0.008 + 0.34 * t));
  }
  return 1.0 - smoothstep(0.0, 1.0, shade);
}

float sky(vec3 p) {
  vec3 h = heights(p.xz);
  return clamp(1.0 - 7.0 * max(h.b - p.y, 0.0) - 4.5 * max(h.g - p.y, 0.0), 0.18, 1.0);
}

void main() {
  vec2 xz = (uv - 0.5) * 2.0 * REACH;
  vec3 cloth = vec3(xz.x, 0.0, xz.y), above = vec3(xz.x, UP, xz.y);
  o = vec4(key(cloth), sky(cloth), key(above), sky(above));
}
