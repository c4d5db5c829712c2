// The soft shadow of one part of a body on a small picture of the ground: red where the light is kept away, green where it touches.
#pragma blend Join
#pragma depth none
#define FINISH
vec4 finish(vec4 pixel, vec2 place);
#include "quads"

#ifdef FRAGMENT
vec4 finish(vec4 pixel, vec2 place)
{
    return pixel * clamp(1.6 - 1.6 * dot(at, at), 0., 1.);
}
#endif
