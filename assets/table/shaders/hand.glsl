// A corner of a hand hangs on up to four bones: "hung" holds their numbers (the fraction of the last is the baked shade),
// "weights" how much three of them count.
uniform vec4 bones[51]; // three rows a bone

mat3x4 handBones(vec4 hung, vec3 weights) {
  ivec4 b = ivec4(floor(hung)) * 3;
  vec4 w = vec4(weights, 1.0 - weights.r - weights.g - weights.b);
  return mat3x4(
    bones[b.x] * w.x + bones[b.y] * w.y + bones[b.z] * w.z + bones[b.w] * w.w,
    bones[b.x + 1] * w.x + bones[b.y + 1] * w.y + bones[b.z + 1] * w.z + bones[b.w + 1] * w.w,
    bones[b.x + 2] * w.x + bones[b.y + 2] * w.y + bones[b.z + 2] * w.z + bones[b.w + 2] * w.w);
}
