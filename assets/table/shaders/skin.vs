#version 330
#include "hand.glsl"
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 picture;
layout(location = 3) in vec4 colour;
layout(location = 4) in vec4 hung;
uniform mat4 view;
out vec3 wp, wn, op;
out vec2 uv;
out vec4 col;

void main() {
  mat3x4 m = handBones(hung, colour.rgb);
  wp = vec4(position, 1.0) * m;
  wn = normalize(vec4(normal, 0.0) * m);
  op = position;
  uv = picture;
  col = vec4(fract(hung.w) / 0.9, 0.0, 0.0, 1.0);
  gl_Position = view * vec4(wp, 1.0);
}
