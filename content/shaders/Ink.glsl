// Copies the scene and draws its ink: where the alpha jumps between neighbours an actor ends.
#pragma property float _Strength = .85
#include "picture"

#ifdef FRAGMENT
vec4 beside(int x, int y)
{
    return texelFetch(_MainTex, ivec2(gl_FragCoord.xy) + ivec2(x, y), 0);
}

void main()
{
    vec4 here = beside(0, 0);
    vec4 around = (beside(-1, 0) + beside(1, 0) + beside(0, -1) + beside(0, 1)) * .25;
    vec3 color = mix(here.rgb, around.rgb, here.a * .30);   // softens the edges inside of actors
    float jump = around.a - here.a;
    float ink = jump > 0. ? min(.80, jump * 3.2) : -jump * .75;     // a line outside, half a line inside
#if QUALITY == 2
    float corners = (beside(-1, -1).a + beside(1, -1).a + beside(-1, 1).a + beside(1, 1).a) * .25;
    ink = max(ink, min(.30, (corners - here.a) * 1.3));     // fills the corners of its steps
#endif
    color = mix(color, vec3(.09, .08, .20), ink * _Strength);
    color = mix(color, color * color * (3. - 2. * color), .28);     // a little contrast
    vec2 fromMiddle = gl_FragCoord.xy / vec2(textureSize(_MainTex, 0)) - .5;
    pixel = vec4(color * (1. - .22 * dot(fromMiddle, fromMiddle)), 1.);     // the corners a little darker
}
#endif
