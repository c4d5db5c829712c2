// The shape alone, for the map of shadows.
#include "instances"
#include "scene"

#ifdef VERTEX
void main()
{
    move();
    gl_Position = toClip * vec4(place, 1.);
}
#else
void main()
{
}
#endif
