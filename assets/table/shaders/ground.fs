#version 330
// A soft dark ground behind the player's own tiles.
uniform vec4 box; // left, top, right, bottom in pixels of the target
uniform float feather;
uniform float strength;
out vec4 o;

void main() {
  vec2 d = max(box.xy - gl_FragCoord.xy, gl_FragCoord.xy - box.zw);
  float a = 1.0 - smoothstep(0.0, feather, length(max(d, 0.0)));
  o = vec4(0.008, 0.045, 0.04, a * a * 0.62 * strength);
}
