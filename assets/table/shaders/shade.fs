#version 330
// Something stands here between the lamp and the cloth.
out vec4 o;

void main() { o = vec4(1.0); }
