#version 330
#include "sleeve.glsl"
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 picture;
layout(location = 3) in vec4 colour;
uniform mat4 view;
out vec3 wp, wn, op;
out vec2 uv;
out vec4 col;

void main() {
  mat3 axes;
  wp = sleevePlace(position, axes);
  wn = normalize(axes * normal);
  op = position;
  uv = picture;
  col = colour;
  gl_Position = view * vec4(wp, 1.0);
}
