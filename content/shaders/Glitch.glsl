// A picture on a bad monitor: some of its bands are gone, and others lose a colour.
#pragma queue Front
#pragma blend Over
#pragma depth none
// The last number is how bad it is, from 0 to 1
#pragma property vec4 _OffsetChanel = 0 0 0 0
// Which bands suffer
#pragma property vec4 _OffsetNoiseUV = 0 0 0 0

#define FINISH
vec4 finish(vec4 pixel, vec2 place)
{
    float band = fract(sin(floor(place.y * 14. + _OffsetNoiseUV.x * 91.) * 12.99 + _OffsetNoiseUV.y * 78.2) * 437.58);
    float lost = step(1. - _OffsetChanel.w * .4, band);
    vec3 drift = 1. - _OffsetChanel.w * step(.5, band) * vec3(0., .7, .2);
    return vec4(pixel.rgb * drift, pixel.a) * (1. - lost);
}
#include "quads"
