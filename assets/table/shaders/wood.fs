#include "common.glsl"
in vec3 wp, wn, op;
in vec2 uv;
in vec4 col; // alpha names the material: 254/255 gold, 253/255 glaze
out vec4 o;

void main() {
  vec3 n = normalize(wn), v = normalize(eye - wp), a = decode(rosewood(texture(picture0, uv).r) * col.rgb);
  float glazed = step(col.a, 0.9941);
  if (col.a < 0.998) a = mix(a, vec3(0.80, 0.52, 0.16), clamp(4.6 / distance(eye, wp), 0.0, 1.0));
  a = mix(a, decode(col.rgb) * 0.8, glazed);

  vec2 l = wp.y > -0.02 ? light(op, n) : vec2(1.0);
  l.y = mix(l.y, 1.0, 0.5);
  float low = smoothstep(-2.0, 0.0, wp.y), fall = mix(0.42, 1.0, low * low), pool = lamp(wp * vec3(0.8, 1.0, 0.8));
  float d = max(dot(n, KEY) * 0.8 + 0.2, 0.0) * l.x;
  vec3 ambient = mix(vec3(0.22, 0.21, 0.19), vec3(0.46, 0.45, 0.42), n.y * 0.5 + 0.5) * l.y
               + max(dot(n, vec3(0.5, 0.3, -0.8)), 0.0) * vec3(0.34, 0.31, 0.27);

  vec3 h = normalize(KEY + v), r = reflect(-v, n);
  float shine = pow(max(dot(n, h), 0.0), 50.0) * 0.22 * l.x, rim = pow(1.0 - max(dot(n, v), 0.22), 4.0);
  float gate = smoothstep(0.1, 0.9, r.z) * smoothstep(-0.35, 0.25, r.y) * 0.10; // the bright gate mirrors in the lacquer
  shine += glazed * 0.30 * pow(max(dot(n, normalize(v + vec3(-0.45, 0.75, -0.25))), 0.0), 40.0);
  vec3 c = a * (ambient + d * vec3(1.0, 0.93, 0.80)) * 1.1 + vec3(1.0, 0.9, 0.72) * (shine + gate * (0.25 + rim * 0.5)) + rim * vec3(0.03, 0.028, 0.022);
  o = vec4(sqrt(exposure * c * pool * fall), 1.0);
}
