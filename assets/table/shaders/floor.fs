#include "common.glsl"
in vec3 wp, wn, op;
in vec2 uv;
in vec4 col;
out vec4 o;
uniform vec2 turn; // cosine and sine of the turned table
uniform float moonlit; // 1 on the lotus terrace, whose boards are pale and blue
uniform float furnished; // 0 in a room without a table, where nothing casts a shadow
uniform float deskShade; // opacity of the dark patch round the table

float chance(float x) { return fract(sin(x) * 43758.5453); }

void main() {
  // planks: each its own shade and its own part of the grain, dark gaps between
  float bx = wp.x / 0.42, id = floor(bx), fx = fract(bx), z = wp.z / 2.6 + chance(id * 12.9898) * 7.0, fz = fract(z);
  float shade = chance((id * 7.0 + floor(z)) * 78.233);
  vec3 a = decode(rosewood(texture(picture2, vec2(wp.z * 0.16 + shade * 3.7, wp.x * 0.9 + shade)).r)) * mix(0.55, 0.95, shade);
  a = mix(a, (a.r * 1.3 + 0.02) * vec3(0.42, 0.85, 1.25), moonlit);
  float ex = fwidth(bx), ez = fwidth(z);
  float gap = smoothstep(0.0, 0.012 + ex, fx) * smoothstep(0.0, 0.012 + ex, 1.0 - fx) * smoothstep(0.0, 0.002 + ez, fz);
  a *= mix(0.45, 1.0, gap);

  float away = length(wp.xz * vec2(0.9, 1.0));
  float below = furnished * (1.0 - smoothstep(0.9, 2.3, length(max(abs(wp.xz) - vec2(0.9, 0.7), 0.0)) + 0.9)); // the table
  float pool = mix(1.0, 0.16, smoothstep(1.0, 9.0, away)) * (1.0 - 0.7 * below);

  // Soft shadows of legs and stools, away from the lamp over the table; the furniture is symmetric, so one quarter is enough.
  vec2 b = abs(vec2(wp.x * turn.x - wp.z * turn.y, wp.x * turn.y + wp.z * turn.x));
  vec2 leg = b - vec2(1.25, 1.05), side = b - vec2(2.02, 0.0), front = b - vec2(0.0, 1.82);
  float under = exp(-dot(leg, leg) * 30.0) * 0.8
              + exp(-dot(side * side, vec2(4.5, 9.0))) + exp(-dot(front * front, vec2(9.0, 4.5)));
  float free = clamp(1.0 - under * furnished, 0.0, 1.0);
  vec3 c = a * 0.55 * pool * free;

  // the wall mirrors softly in the polish
  vec3 v = normalize(wp - eye), up = vec3(v.x, -v.y, v.z);
  float t = (7.0 - wp.z) / max(up.z, 0.05);
  vec3 hit = wp + up * t;
  vec2 wall = vec2((hit.x + 9.0) / 21.0, 1.0 - (hit.y + 1.9) / 7.4);
  wall.x = 1.0 - abs(1.0 - abs(wall.x)); // beyond its ends the wall repeats mirrored
  float graze = pow(1.0 - max(-v.y, 0.0), 4.0), inside = step(0.0, up.z) * smoothstep(0.0, 0.05, wall.y) * step(wall.y, 1.0);
  float lod = clamp(1.5 + t * 0.45, 2.0, 6.0);
  vec3 mirror = textureLod(picture0, wall, lod).rgb * 0.5
              + (textureLod(picture0, wall + vec2(0.0, 0.02), lod).rgb + textureLod(picture0, wall - vec2(0.0, 0.02), lod).rgb) * 0.25;
  c += decode(mirror) * mix(vec3(1.08, 0.86, 0.66), vec3(0.9, 1.0, 1.1), moonlit) * (0.04 + 0.50 * graze) * inside * mix(0.55, 1.0, gap) * free * (1.0 - below);
  c *= 1.0 - deskShade * clamp(2.0 - 0.5 * away, 0.0, 1.0);
  o = vec4(sqrt(c), 1.0);
}
