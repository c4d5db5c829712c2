// A picture on a monitor that comes, goes or twitches: bands of it are missing, and its colours drift.
#pragma queue Front
#pragma blend Over
#pragma depth none
// How much red, green and blue suffer
#pragma property vec4 _OffsetChanel = 0 0 0 0
// How fine the bands are, and which ones
#pragma property vec4 _NoiseTex_ST = 1 1 0 0
#pragma property float _Opacity = 1

#define FINISH
vec4 finish(vec4 pixel, vec2 place)
{
    float band = fract(sin(floor(place.y * _NoiseTex_ST.y + _NoiseTex_ST.w * 91.) * 12.99 + _NoiseTex_ST.z * 78.2) * 437.58);
    float there = clamp(_Opacity * 1.5 - band * .5, 0., 1.);
    return vec4(pixel.rgb * (1. - clamp(_OffsetChanel.rgb * band, 0., 1.)), pixel.a) * there;
}
#include "quads"
