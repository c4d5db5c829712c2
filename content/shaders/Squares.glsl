// A floor of squares, every other one of them brighter.
#pragma queue Scenery
#pragma property vec4 _Color = .62 .6 .5 1
#pragma property float _ChessSampleBright = .3
// How wide a square is, in metres
#pragma property float _Width = 1
#include "instances"
#include "light"

#ifdef VERTEX
out vec3 at;        // with the fog

void main()
{
    move();
    gl_Position = toClip * vec4(place, 1.);
    at = vec3(place.xz / _Width, fogAt(place, 0.));
}
#else
in vec3 at;
out vec4 pixel;

void main()
{
    // Of both directions one half or the other, with an edge one pixel wide.
    vec2 side = clamp((abs(fract(at.xy * .5) - .5) - .25) * 2. / fwidth(at.xy), -.5, .5);
    float bright = .5 - 2. * side.x * side.y;
    pixel = vec4(mix(_Color.rgb * (1. + _ChessSampleBright * bright), fog.rgb, at.z), 0.);
}
#endif
