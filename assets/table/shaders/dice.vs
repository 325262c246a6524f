#version 330
// The opened dashboard: the red of a corner says with which part it moves.
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 picture;
layout(location = 3) in vec4 colour;
uniform mat4 view;
uniform vec4 places[24]; // three rows a part
out vec3 wp, wn, op;
out vec2 uv;
flat out int stuff;
flat out vec3 leftDie, rightDie;
flat out float floorHeight;

void main() {
  int row = int(colour.r * 255.0 + 0.5) * 3;
  vec4 x = places[row], y = places[row + 1], z = places[row + 2], p = vec4(position, 1.0);
  wp = vec3(dot(x, p), dot(y, p), dot(z, p));
  wn = vec3(dot(x.xyz, normal), dot(y.xyz, normal), dot(z.xyz, normal));
  op = position;
  uv = picture;
  stuff = int(colour.g * 255.0 + 0.5);
  floorHeight = places[16].w;
  leftDie = vec3(places[18].w, places[19].w, places[20].w);
  rightDie = vec3(places[21].w, places[22].w, places[23].w);
  gl_Position = view * vec4(wp, 1.0);
}
