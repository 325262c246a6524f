#include "common.glsl"
const bool OWN = false;
#include "tile.glsl"
