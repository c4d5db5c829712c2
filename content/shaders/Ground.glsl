// The painted floor of an arena: one picture over the whole of it, seen from above.
#pragma queue Scenery
#pragma property texture _MainTex =
// The left and lower corner of the picture in metres, then its size.
#pragma property vec4 _Area = -19.5 -13 39 26
// The light is painted with the floor; this is for another time of the day.
#pragma property vec4 _Color = 1.02 1 .97 1
#include "instances"
#include "light"

#ifdef VERTEX
out vec3 at;        // with the fog

void main()
{
    move();
    gl_Position = toClip * vec4(place, 1.);
    at = vec3((vec2(position.z, position.x) - _Area.xy) / _Area.zw, fogAt(place, 0.));
}
#else
in vec3 at;
out vec4 pixel;

void main()
{
    vec3 color = texture(_MainTex, at.xy).rgb * _Color.rgb;
    pixel = vec4(mix(color, fog.rgb, at.z), 0.);
}
#endif
