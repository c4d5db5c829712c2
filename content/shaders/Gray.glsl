// A picture of the interface in the colours of what cannot be used.
#pragma queue Front
#pragma blend Over
#pragma depth none
#pragma property vec4 _Dark = 0 0 0 1
#pragma property vec4 _Bright = 1 1 1 1

#define FINISH
vec4 finish(vec4 pixel, vec2 place)
{
    float bright = dot(pixel.rgb, vec3(.3, .59, .11)) / max(pixel.a, .001);
    return vec4(mix(_Dark.rgb, _Bright.rgb, bright) * pixel.a, pixel.a);
}
#include "quads"
