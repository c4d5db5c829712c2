// A picture far behind everything else, such as what lies outside a window. It comes after what is solid, so that only what is seen of it costs time.
#pragma queue Faded
#pragma blend Over
#pragma depth test
#define SOLID
#include "quads"
