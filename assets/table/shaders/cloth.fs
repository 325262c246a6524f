#include "common.glsl"
in vec3 wp, wn, op;
in vec2 uv;
in vec4 col;
out vec4 o;

void main() {
  vec3 cloth = decode(texture(picture0, uv, -0.5).rgb);
  cloth *= 0.88 + 0.24 * texture(picture2, op.xz * 3.1).r; // nap of the felt
  vec2 l = light(op, vec3(0.0));
  float graze = 1.0 - normalize(eye - wp).y;
  vec3 c = cloth * (vec3(0.42, 0.46, 0.48) * l.g + vec3(0.98, 0.92, 0.80) * l.r) + graze * graze * graze * vec3(0.012, 0.030, 0.028);
  o = vec4(sqrt(exposure * c * lamp(wp) * 1.08), 1.0);
}
