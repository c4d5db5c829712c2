// A picture of the interface that light uncovers, from its foot to its head. The third number of _MaskTex_ST says how high it has risen.
#pragma queue Front
#pragma blend Over
#pragma depth none
#pragma property vec4 _MaskTex_ST = 1 1 0 0
#pragma property float _Height = 480
#pragma property float _Softness = 0.25

#define FINISH
vec4 finish(vec4 pixel, vec2 place)
{
    float up = place.y / _Height * _MaskTex_ST.y + .5;
    return pixel * smoothstep(up, up + _Softness, _MaskTex_ST.z);
}
#include "quads"
