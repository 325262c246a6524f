#version 330
// One direction of a blur: red stays sharp, green gets soft, blue wide.
in vec2 uv;
uniform sampler2D picture0;
uniform vec2 pace;
out vec4 o;

void main() {
  vec2 sum = vec2(0.0), weight = vec2(0.0);
  for (int i = -12; i <= 12; i++) {
    vec3 t = texture(picture0, uv + pace * float(i)).rgb;
    vec2 w = vec2(exp(-float(i * i) / 6.0), exp(-float(i * i) / 70.0));
    sum += t.gb * w;
    weight += w;
  }
  o = vec4(texture(picture0, uv).r, sum / weight, 1.0);
}
