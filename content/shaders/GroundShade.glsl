// Lays the picture of the ground's shadows over the scenery. It lies behind the ground, and darkens what stands there.
#pragma queue Ground
#pragma blend Mark
#pragma depth hidden
#define FINISH
vec4 finish(vec4 pixel, vec2 place)
{
    float free = (1. - .5 * pixel.r) * (1. - .5 * pixel.g);
    return vec4(.13, .12, .30, 1.) * (1. - free);
}
#include "quads"
