#include "common.glsl"
in vec3 wp, wn, op;
in vec2 uv;
in vec4 col;
out vec4 o;

void main() { o = vec4(texture(picture0, uv).rgb * col.rgb, 1.0); }
