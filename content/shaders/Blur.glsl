// Blurs along one direction; twice, across and upwards, it blurs a picture.
#pragma property vec4 _Radius = 0 0 0 0
#include "picture"

#ifdef FRAGMENT
void main()
{
    // Between two pixels a texture gives both: nine of them with five looks.
    vec4 color = texture(_MainTex, at) * .227;
    color += (texture(_MainTex, at + _Radius.xy * 2.77) + texture(_MainTex, at - _Radius.xy * 2.77)) * .316;
    color += (texture(_MainTex, at + _Radius.xy * 6.46) + texture(_MainTex, at - _Radius.xy * 6.46)) * .0702;
    pixel = color;
}
#endif
