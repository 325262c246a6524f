// A tile on the table or in the player's own hand, which has a light of its own. OWN says which: a program for each, since
// drivers without a card work out both sides of an "if".
centroid in vec3 lp, ln, wp, wn;
flat in vec3 tone;
flat in vec3 kind;
flat in float size;
out vec4 o;
uniform float backCell; // cell and colour of the skin's back
uniform vec3 backing;

const vec3 SIZE = vec3(0.069, 0.0916, 0.0428);
const vec3 IVORY = vec3(1.0, 0.966, 0.900);
const float BACK_SHARE = 0.37;

vec3 atlas(vec2 uv) {
  if (!OWN) return texture(picture0, uv, -0.65).rgb;
  vec2 x = dFdx(uv) * 0.25, y = dFdy(uv) * 0.25; // four samples a pixel: crisp without shimmer
  return (texture(picture0, uv + x + y * 0.5, -1.0).rgb + texture(picture0, uv - x - y * 0.5, -1.0).rgb
        + texture(picture0, uv + y - x * 0.5, -1.0).rgb + texture(picture0, uv - y + x * 0.5, -1.0).rgb) * 0.25;
}

void main() {
  vec3 n = normalize(wn), v = eye - wp;
  float far = length(v);
  v /= far;

  // The body: ivory in front, a coloured layer behind, a fine dark seam between.
  float depth = lp.z + SIZE.z * 0.5, e = far / size * 0.0006, split = SIZE.z * BACK_SHARE;
  float ivory = smoothstep(split - e, split + e, depth);
  float seam = 1.0 - 0.28 * smoothstep(e * 1.6 + 0.0007, 0.0, abs(depth - split));

  // The picture: ink multiplied on ivory; the back's picture is used as it is.
  bool back = ln.z < 0.0;
  vec2 f = vec2(back ? 0.5 + lp.x / SIZE.x : 0.5 - lp.x / SIZE.x, 0.5 - lp.y / SIZE.y);
  float cell = back ? backCell : kind.x;
  vec2 corner = vec2(mod(cell, 8.0), floor(cell / 8.0)), part = vec2(0.125, 1.0 / 6.0);
  vec3 t = atlas((corner + clamp(f, 0.01, 0.99)) * part);
  float on = smoothstep(0.55, 0.9, abs(ln.z));
  vec3 body = decode(back ? mix(backing, t, on) : mix(backing, IVORY, ivory) * mix(vec3(1.0), t, on)) * seam;

  vec3 c;
  float gloss = mix(1.5, 0.7, ivory);
  if (OWN) {
    vec3 k = normalize(vec3(-0.34, 0.50, -0.80)), h = normalize(k + v);
    float d = max(dot(n, k) * 0.9 + 0.1, 0.0);
    vec3 ambient = mix(vec3(0.34, 0.36, 0.33), vec3(0.50, 0.49, 0.47), n.y * 0.5 + 0.5);
    c = body * (ambient + d * vec3(0.66, 0.63, 0.57)) * mix(1.05, 0.93, f.y * on)
      + pow(max(dot(n, h), 0.0), 40.0) * 0.10 * gloss * vec3(1.0, 0.97, 0.9);
    if (!back) { // The ink lies in carved lines: their far walls catch the light, the near ones are in shadow.
      const vec2 across = vec2(0.010, 0.010);
      vec3 lit = texture(picture0, (corner + clamp(f + across, 0.01, 0.99)) * part).rgb, dark = texture(picture0, (corner + clamp(f - across, 0.01, 0.99)) * part).rgb;
      c *= 1.0 + 0.26 * on * dot(lit - dark, vec3(1.0 / 3.0));
    }
  } else {
    vec2 l = stillLight(wp, n);
    if (kind.z < 0.5) l = light(wp, n);
    vec3 h = normalize(KEY + v);
    float d = max(dot(n, KEY) * 0.88 + 0.12, 0.0) * l.x, fill = max(dot(n, FILL), 0.0) * l.y;
    vec3 ambient = mix(vec3(0.17, 0.22, 0.19), vec3(0.33, 0.33, 0.32), n.y * 0.5 + 0.5) * l.y;
    float shine = pow(max(dot(n, h), 0.0), 60.0) * 0.14 * l.x + pow(1.0 - max(dot(n, v), 0.0), 4.0) * 0.07 * l.y;
    c = body * (ambient + d * vec3(0.72, 0.69, 0.62) + fill * vec3(0.36, 0.37, 0.36)) + shine * gloss * vec3(1.0, 0.97, 0.9);
    c *= mix(1.0, lamp(wp), 0.55);
  }

  // A tint colours the body; ink only gets darker and keeps its hue, so red stays red on a blue tile.
  float paper = back ? 1.0 : mix(1.0, min(t.r, min(t.g, t.b)), on);
  c *= decode(mix(vec3(dot(tone, vec3(1.0 / 3.0))), tone, paper));

  if (kind.y > 0.0) { // gold edge round the last discard
    vec2 q = abs(lp.xy) / SIZE.xy * 2.0;
    float edge = smoothstep(0.80, 0.86, max(q.x, q.y - 0.045)) * smoothstep(0.15, 0.5, ln.z);
    c = mix(c, vec3(1.0, 0.62, 0.12) * (0.75 + 0.35 * n.y), edge * kind.y);
  }
  o = vec4(sqrt(c), 1.0);
}
