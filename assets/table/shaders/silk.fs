#include "common.glsl"
in vec3 wp, wn, op;
in vec2 uv;
in vec4 col; // red names the material
out vec4 o;
uniform vec3 silk, cuff;
uniform float own; // 1: beside the player's own tiles, lit like them
const int SILK = 0, CUFF = 1, GOLD = 2, LINING = 3;

void main() {
  vec3 k = own > 0.5 ? normalize(vec3(-0.34, 0.50, -0.80)) : KEY, n = normalize(wn), v = normalize(eye - wp);
  int cloth = int(col.r * 5.1 + 0.5);
  float facing = max(dot(n, v), 0.0), pool = own > 0.5 ? 1.0 : mix(1.0, lamp(wp), 0.5);
  vec2 l = own > 0.5 ? vec2(1.0) : stillLight(wp, n * 2.0);
  float weave = texture(picture0, vec2(uv.x * 4.0, uv.y * 2.3), -0.3).r;

  vec3 a = vec3(0.10, 0.44, 0.30); // jade
  if (cloth == SILK) {
    a = decode(silk) * mix(0.94, 1.12, weave);
    a *= mix(0.62, 1.0, smoothstep(0.0, 0.55, facing));   // folds turn dark towards their edges
    a *= mix(0.55, 1.0, smoothstep(0.39, 0.50, op.z));    // in the shade of the cuff
  } else if (cloth == CUFF) a = decode(cuff);
  else if (cloth == GOLD) a = vec3(0.80, 0.50, 0.13);
  else if (cloth == LINING) a = decode(cuff) * 0.22;

  float wrap = clamp((dot(n, k) + 0.25) / 1.25, 0.0, 1.0), high = max(dot(n, normalize(k + v)), 0.0);
  vec3 ambient = mix(vec3(0.22, 0.24, 0.22), vec3(0.42, 0.42, 0.41), n.y * 0.5 + 0.5) * mix(l.y, 1.0, 0.4);
  vec3 fill = max(dot(n, FILL), 0.0) * vec3(0.27, 0.26, 0.25);
  vec3 c = a * (ambient + fill + wrap * wrap * vec3(0.82, 0.77, 0.69) * mix(l.x, 1.0, 0.15));

  // silk shines along its edges and in broad bands
  if (cloth == SILK) c += (a * 0.9 + 0.035) * (pow(1.0 - facing, 2.5) * 0.40 + pow(high, 14.0) * mix(0.34, 0.52, weave));
  else if (cloth == CUFF) c += a * pow(1.0 - facing, 3.0) * 0.12;
  else if (cloth == GOLD) c += vec3(1.0, 0.8, 0.4) * pow(high, 24.0) * 0.5;
  else if (cloth != LINING) c += pow(high, 60.0) * 0.8 + a * pow(1.0 - facing, 2.0) * 0.5;
  o = vec4(sqrt(c * pool), 1.0);
}
