// A picture of the interface in the colours of what cannot be used.
#pragma queue Front
#pragma blend Over
#pragma depth none
#pragma faces both
#pragma property texture _MainTex =
#pragma property vec4 _Dark = 0 0 0 1
#pragma property vec4 _Bright = 1 1 1 1

#ifdef VERTEX
uniform mat4 toClip;
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 paint;
out vec2 at;
out vec4 color;

void main()
{
    gl_Position = toClip * vec4(position, 1.);
    at = uv;
    color = paint;
}
#else
in vec2 at;
in vec4 color;
out vec4 pixel;

void main()
{
    pixel = texture(_MainTex, at) * color;
    float bright = dot(pixel.rgb, vec3(.3, .59, .11)) / max(pixel.a, .001);
    pixel.rgb = mix(_Dark.rgb, _Bright.rgb, bright) * pixel.a;
}
#endif
