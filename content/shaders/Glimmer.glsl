// A picture in the scene whose place in its texture, tint and strength are moved from outside: see src/Client/Arena/Movers.
#pragma queue Effects
#pragma blend Over
#pragma depth test
#pragma property vec4 _MainTex_ST = 1 1 0 0
#pragma property vec4 _TintColor = 1 1 1 1
#pragma property float _OpacityLevel = 1

#define SHIFTED
#define FINISH
vec4 finish(vec4 pixel, vec2 place)
{
    return pixel * vec4(_TintColor.rgb, 1.) * _TintColor.a * _OpacityLevel;
}
#include "quads"
