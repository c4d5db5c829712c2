// What lies on the ground: shadows, rings, markers. It gets no ink line.
#pragma queue Ground
#pragma blend Mark
#pragma depth test
#include "quads"
