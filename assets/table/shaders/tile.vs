#version 330
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 5) in mat4 place;
layout(location = 9) in vec4 tint;
layout(location = 10) in vec3 look; // cell of the atlas, gold edge, 1 while the tile moves
uniform mat4 view;
// "centroid": else edges sparkle where the four samples of a pixel leave the tile.
centroid out vec3 lp, ln, wp, wn;
flat out vec3 tone;
flat out vec3 kind;
flat out float size;

void main() {
  vec4 w = place * vec4(position, 1.0);
  lp = position;
  ln = normal;
  wp = w.xyz;
  wn = mat3(place) * normal;
  tone = tint.rgb;
  kind = look;
  size = length(place[0].xyz);
  gl_Position = view * w;
}
