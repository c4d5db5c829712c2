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
    vec4 left = beside(-1, 0), right = beside(1, 0), below = beside(0, -1), above = beside(0, 1);
    vec3 color = mix(here.rgb, (left.rgb + right.rgb + below.rgb + above.rgb) * .25, here.a * .30);   // softens the edges inside of actors
    // The line is what an actor would gain if he were a pixel wider. A mean of the neighbours would lose it in every pixel that he half covers.
    float wider = max(max(left.a, right.a), max(below.a, above.a));
    float thinner = min(min(left.a, right.a), min(below.a, above.a));
#ifdef FINEST
    float corners = max(max(beside(-1, -1).a, beside(1, -1).a), max(beside(-1, 1).a, beside(1, 1).a));
    wider = max(wider, mix(wider, corners, .4));     // fills the corners of its steps
#endif
    float outside = max(wider - here.a, 0.), inside = max(here.a - thinner, 0.);
    float ink = thinner > .55 ? min(outside * 8., .5)      // between two actors
        : min(outside * 1.05, .84) + inside * .42;         // a line outside, half a line inside
    color = mix(color, vec3(.09, .08, .20), ink * _Strength);
    color = mix(color, color * color * (3. - 2. * color), .28);     // a little contrast
    vec2 fromMiddle = gl_FragCoord.xy / vec2(textureSize(_MainTex, 0)) - .5;
    pixel = vec4(color * (1. - .22 * dot(fromMiddle, fromMiddle)), 1.);     // the corners a little darker
}
#endif
