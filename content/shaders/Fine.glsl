// Lays bodies over the picture that were drawn twice as finely: each pixel is the mean of four.
#pragma blend Over
#include "picture"
// The picture's pixel where the bodies' own picture begins
#pragma property vec4 _Corner = 0 0 0 0

#ifdef FRAGMENT
// The alpha of solid bodies is the mark of their ink.
vec4 one(ivec2 at)
{
    vec4 color = texelFetch(_MainTex, at, 0);
    return vec4(color.rgb, color.a > .64 ? 1. : color.a);
}

void main()
{
    ivec2 at = (ivec2(gl_FragCoord.xy) - ivec2(_Corner.xy)) * 2;
    pixel = (one(at) + one(at + ivec2(1, 0)) + one(at + ivec2(0, 1)) + one(at + ivec2(1, 1))) * .25;
}
#endif
