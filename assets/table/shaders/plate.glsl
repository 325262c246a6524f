// The dashboard's plate, and the petals of its cover: bright parts of the picture shine by themselves.
vec3 plate(vec3 t, vec3 n, vec3 v) {
  vec3 a = decode(t);
  float lit = smoothstep(0.55, 0.9, max(t.r, t.g));
  vec2 l = light(op, vec3(0.0));
  float shine = pow(max(dot(n, normalize(KEY + v)), 0.0), 60.0) * 0.10 * l.x, d = max(dot(n, KEY) * 0.8 + 0.2, 0.0) * l.x;
  return a * mix(vec3(0.42) + d * vec3(0.95, 0.9, 0.8), vec3(1.15), lit) + shine + (1.0 - abs(n.y)) * vec3(0.05, 0.04, 0.03);
}
