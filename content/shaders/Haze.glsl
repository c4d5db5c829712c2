// Mist, falling water and other cards of light that stand among the scenery.
#pragma queue Scenery
#pragma blend Mark
#pragma depth test
#include "quads"
