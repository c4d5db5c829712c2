// A picture of the interface through which slanting bands of light run.
#pragma queue Front
#pragma blend Over
#pragma depth none
#pragma faces both
#pragma property texture _MainTex =
// Stretches the bands, and moves them by parts of their distance
#pragma property vec4 _ImageTransform_ST = 1 1 0 0
#pragma property float _Distance = 26
#pragma property float _Light = 0.3

#ifdef VERTEX
uniform mat4 toClip;
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 paint;
out vec2 at;
out vec4 color;
out float along;

void main()
{
    gl_Position = toClip * vec4(position, 1.);
    at = uv;
    color = paint;
    along = (position.x * _ImageTransform_ST.x + position.y * _ImageTransform_ST.y * .7) / _Distance + _ImageTransform_ST.z;
}
#else
in vec2 at;
in vec4 color;
in float along;
out vec4 pixel;

void main()
{
    pixel = texture(_MainTex, at) * color;
    float band = abs(fract(along) - .5);
    pixel.rgb += (pixel.a - pixel.rgb) * _Light * smoothstep(.27, .23, band);
}
#endif
