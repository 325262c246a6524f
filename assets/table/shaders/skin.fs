#include "common.glsl"
in vec3 wp, wn, op;
in vec2 uv;
in vec4 col;
out vec4 o;
uniform vec3 skin, nail;
uniform float own; // 1: beside the player's own tiles, lit like them

void main() {
  vec3 k = own > 0.5 ? normalize(vec3(-0.34, 0.50, -0.80)) : KEY, n = normalize(wn), v = normalize(eye - wp);
  vec2 l = own > 0.5 ? vec2(1.0) : stillLight(wp, n * 2.0);
  float pool = own > 0.5 ? 0.90 : mix(1.0, lamp(wp), 0.5);
  float open = col.r * mix(1.0, 0.35, smoothstep(0.03, 0.20, op.z)); // darker inside the sleeve

  float wrap = clamp((dot(n, k) + 0.35) / 1.35, 0.0, 1.0), edge = pow(1.0 - max(dot(n, v), 0.0), 3.0);
  float onNail = 1.0 - smoothstep(0.86, 1.04, length(uv));
  vec3 a = decode(mix(skin, nail, onNail));
  vec3 warm = mix(vec3(1.15, 0.58, 0.42), vec3(1.0), smoothstep(0.0, 0.70, wrap)); // light that went through the fingers comes out warm
  vec3 ambient = mix(vec3(0.17, 0.16, 0.14), vec3(0.32), n.y * 0.5 + 0.5) * mix(l.y, 1.0, 0.4) * mix(vec3(0.50, 0.30, 0.25), vec3(1.0), open);
  vec3 fill = max(dot(n, FILL), 0.0) * vec3(0.25, 0.24, 0.23) * open;
  float shine = pow(max(dot(n, normalize(k + v)), 0.0), mix(34.0, 90.0, onNail)) * mix(0.13, 0.40, onNail);
  vec3 c = a * (ambient + fill + wrap * wrap * warm * vec3(0.72, 0.67, 0.59) * mix(l.x, 1.0, 0.15) * mix(0.5, 1.0, open))
         + shine * vec3(1.0, 0.96, 0.9) * l.x + edge * vec3(0.085, 0.07, 0.06) * open;
  o = vec4(sqrt(c * pool), 1.0);
}
