#version 330
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 picture;
layout(location = 3) in vec4 colour;
uniform mat4 view;  // world to screen
uniform mat4 place; // thing to world
out vec3 wp, wn, op; // place and normal in the world, place on the thing
out vec2 uv;
out vec4 col;

void main() {
  vec4 w = place * vec4(position, 1.0);
  op = position;
  wp = w.xyz;
  wn = normalize(mat3(place) * normal);
  uv = picture;
  col = colour;
  gl_Position = view * w;
}
