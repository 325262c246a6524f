#version 330
centroid in vec3 lp, ln, wp, wn;
out vec4 o;

void main() { o = vec4(vec3(clamp(wp.y / 0.25, 0.0, 1.0)), 1.0); }
