#version 330
// A corner of a hand hangs on up to four bones: "bones" holds their numbers (the fraction of the last is the baked shade),
// the colour their weights.
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 picture;
layout(location = 3) in vec4 colour;
layout(location = 4) in vec4 hung;
uniform mat4 view;
uniform vec4 bones[51]; // three rows a bone
out vec3 wp, wn, op;
out vec2 uv;
out vec4 col;

void main() {
  ivec4 b = ivec4(floor(hung)) * 3;
  vec4 w = vec4(colour.rgb, 1.0 - colour.r - colour.g - colour.b);
  vec4 x = bones[b.x] * w.x + bones[b.y] * w.y + bones[b.z] * w.z + bones[b.w] * w.w;
  vec4 y = bones[b.x + 1] * w.x + bones[b.y + 1] * w.y + bones[b.z + 1] * w.z + bones[b.w + 1] * w.w;
  vec4 z = bones[b.x + 2] * w.x + bones[b.y + 2] * w.y + bones[b.z + 2] * w.z + bones[b.w + 2] * w.w;
  vec4 p = vec4(position, 1.0);
  wp = vec3(dot(x, p), dot(y, p), dot(z, p));
  wn = normalize(vec3(dot(x.xyz, normal), dot(y.xyz, normal), dot(z.xyz, normal)));
  op = position;
  uv = picture;
  col = vec4(fract(hung.w) / 0.9, 0.0, 0.0, 1.0);
  gl_Position = view * vec4(wp, 1.0);
}
