#version 330
// Hand and sleeve in one mesh: only a corner of the hand hangs on bones.
#include "hand.glsl"
#include "sleeve.glsl"
layout(location = 0) in vec3 position;
layout(location = 3) in vec4 colour;
layout(location = 4) in vec4 hung;
uniform mat4 view;

void main() {
  mat3 axes;
  vec3 ofHand = vec4(position, 1.0) * handBones(hung, colour.rgb), ofSleeve = sleevePlace(position, axes);
  gl_Position = view * vec4(hung == vec4(0.0) ? ofSleeve : ofHand, 1.0);
}
