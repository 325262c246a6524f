// Bends the straight tube of a sleeve along the curve from the wrist over the elbow to the shoulder.
uniform vec3 wrist, elbow, shoulder, up;
uniform float size, way; // a hand's length, the length of the curve

vec3 sleevePlace(vec3 position, out mat3 axes) {
  float t = min(position.z * size / way, 1.0);
  vec3 centre = mix(mix(wrist, elbow, t), mix(elbow, shoulder, t), t), along = normalize(mix(elbow - wrist, shoulder - elbow, t));
  vec3 x = normalize(cross(up, along)), y = cross(along, x);
  axes = mat3(x, y, along);
  return centre + (x * position.x + y * position.y) * size;
}
