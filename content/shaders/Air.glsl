// Light and haze over a whole scene, whatever stands there.
#pragma queue Scenery
#pragma blend Mark
#pragma depth none
#include "quads"
