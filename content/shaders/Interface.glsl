// The interface, over everything.
#pragma queue Front
#pragma blend Over
#pragma depth none
#include "quads"
