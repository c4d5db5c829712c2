// Particles, trails and other pictures in the scene.
#pragma queue Effects
#pragma blend Over
#pragma depth test
#include "quads"
