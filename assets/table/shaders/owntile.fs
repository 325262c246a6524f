#include "common.glsl"
const bool OWN = true;
#include "tile.glsl"
