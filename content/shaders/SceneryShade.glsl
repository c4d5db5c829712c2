// The shadows that fall on scenery, which is drawn with it once more.
#pragma queue Ground
#pragma blend Mark
#pragma depth test
#include "instances"
#include "light"
#include "shadows"

#ifdef VERTEX
out vec4 spot;          // in the world, with the way from the viewer
out vec4 surface;       // its normal, and how much a shadow takes from it

void main()
{
    move();
    // A little nearer, or both surfaces would fight for their pixels.
    gl_Position = toClip * vec4(place + toViewer.xyz * .03, 1.);
    vec3 n = normalize(facing);
    spot = vec4(place, dot(eye.xyz - place, toViewer.xyz));
    // What looks away from the light is dark already.
    surface = vec4(n, .5 * clamp(dot(n, key.xyz) * 3., 0., 1.) * (1. - fogAt(place, .62)));
}
#else
in vec4 spot;
in vec4 surface;
out vec4 pixel;

void main()
{
    pixel = vec4(.13, .12, .30, 1.) * (surface.w * (1. - sunAt(spot.xyz, surface.xyz, spot.w)));
}
#endif
