#version 330
// What all things in the room share: where the eye is, the lamp, and the light that reaches a point.
// Colours are worked with in gamma 2: squared when read, the root is taken at the end.
uniform vec3 eye;
uniform float exposure;
uniform sampler2D picture0; // the thing's own picture
uniform sampler2D picture1; // light map: red key and green sky at the cloth, blue and alpha the same at UP
uniform sampler2D picture2; // grain of the material
uniform sampler2D picture3; // shadow of all that moves: green soft, blue wide

uniform vec3 KEY;                                // towards the key light: left, above, beyond the table
const vec3 FILL = vec3(0.12, 0.42, -0.90);       // towards the player
const float HEIGHT = 0.25;                       // height that counts as 1 in the height map
const float REACH = 1.4;                         // half the width of the maps, in table units
const float UP = 0.06;                           // second level of the light map

vec3 decode(vec3 c) { return c * c; }

// The colour of rosewood where its grain is that bright.
vec3 rosewood(float grain) { return mix(vec3(55.5, 26.5, 16.5), vec3(127.5, 68.5, 41.5), grain) / 255.0; }

// A lamp hangs over the table: its pool of light gives the calm that a vignette would only imitate.
float lamp(vec3 p) {
  vec2 q = p.xz * vec2(0.82, 1.0) + 0.05;
  return mix(1.0, 0.34, smoothstep(0.06, 3.8, dot(q, q)));
}

// Key and sky light past the tiles at rest, sampled a little off the surface.
vec2 stillLight(vec3 p, vec3 n) {
  vec4 map = texture(picture1, (p.xz + n.xz * 0.014) / (2.0 * REACH) + 0.5);
  float k = clamp(p.y / UP, 0.0, 1.0), above = clamp(p.y / UP - 1.0, 0.0, 1.0);
  return mix(mix(map.rg, map.ba, k), vec2(1.0), above);
}

// The same, and over it the shadow of arms and flying tiles.
vec2 light(vec3 p, vec3 n) {
  vec2 still = stillLight(p, n);
  vec2 onCloth = (p.xz - KEY.xz / KEY.y * p.y) / (2.0 * REACH) + 0.5;
  vec3 shade = texture(picture3, onCloth).rgb;
  return vec2(still.x * (1.0 - 0.80 * smoothstep(0.0, 0.9, shade.g)), still.y * (1.0 - 0.38 * shade.b));
}
