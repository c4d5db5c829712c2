// A picture of the interface through which slanting bands of light run.
#pragma queue Front
#pragma blend Over
#pragma depth none
// Stretches the bands, and moves them by parts of their distance
#pragma property vec4 _ImageTransform_ST = 1 1 0 0
#pragma property float _Distance = 26
#pragma property float _Light = 0.3

#define FINISH
vec4 finish(vec4 pixel, vec2 place)
{
    float along = (place.x * _ImageTransform_ST.x + place.y * _ImageTransform_ST.y * .7) / _Distance + _ImageTransform_ST.z;
    float band = abs(fract(along) - .5);
    return vec4(pixel.rgb + (pixel.a - pixel.rgb) * _Light * smoothstep(.27, .23, band), pixel.a);
}
#include "quads"
