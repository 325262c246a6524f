#include "common.glsl"
in vec3 wp, wn, op;
in vec2 uv;
in vec4 col;
out vec4 o;

#include "plate.glsl"

void main() {
  o = vec4(sqrt(exposure * plate(texture(picture0, uv, -0.5).rgb, normalize(wn), normalize(eye - wp))), 1.0);
}
