// A picture far behind everything else, such as what lies outside a window.
#pragma queue Scenery
#pragma blend Over
#pragma depth test
#include "quads"
