// A picture of the interface that flickers in bands, like a lamp that is short of oil.
#pragma queue Front
#pragma blend Over
#pragma depth none
// How much red, green and blue suffer, and how strong it is
#pragma property vec4 _OffsetChanel = .4 .7 1 0
// Picks the bands
#pragma property vec4 _OffsetNoiseUV = 0 0 0 0

#define FINISH
vec4 finish(vec4 pixel, vec2 place)
{
    float band = fract(sin(floor(place.y / 7. + _OffsetNoiseUV.y) * 12.99 + _OffsetNoiseUV.x * 78.2) * 437.58);
    return vec4(pixel.rgb * (1. - _OffsetChanel.rgb * _OffsetChanel.a * band), pixel.a);
}
#include "quads"
