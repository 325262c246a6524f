#include "common.glsl"
in vec3 wp, wn, op;
in vec2 uv;
in vec4 col;
out vec4 o;

void main() {
  float d = max(dot(normalize(wn), normalize(vec3(-0.5, 0.6, -0.6))), 0.0);
  o = vec4(sqrt(mix(vec3(0.62, 0.27, 0.03), vec3(1.15, 0.80, 0.26), d) + pow(d, 12.0) * 0.4), 1.0);
}
