#version 330
// Bends the straight tube of a sleeve along the curve from the wrist over the elbow to the shoulder.
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 picture;
layout(location = 3) in vec4 colour;
uniform mat4 view;
uniform vec3 wrist, elbow, shoulder, up;
uniform float size, way; // a hand's length, the length of the curve
out vec3 wp, wn, op;
out vec2 uv;
out vec4 col;

void main() {
  float t = min(position.z * size / way, 1.0);
  vec3 centre = mix(mix(wrist, elbow, t), mix(elbow, shoulder, t), t), along = normalize(mix(elbow - wrist, shoulder - elbow, t));
  vec3 x = normalize(cross(up, along)), y = cross(along, x);
  wp = centre + (x * position.x + y * position.y) * size;
  wn = normalize(x * normal.x + y * normal.y + along * normal.z);
  op = position;
  uv = picture;
  col = colour;
  gl_Position = view * vec4(wp, 1.0);
}
