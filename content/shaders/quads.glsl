// Flat pictures with a colour at each corner.
#pragma faces both
#pragma property texture _MainTex =
#pragma property vec4 _Color = 1 1 1 1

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
    color = paint * vec4(_Color.rgb * _Color.a, _Color.a);
}
#else
in vec2 at;
in vec4 color;
out vec4 pixel;

void main()
{
    pixel = texture(_MainTex, at) * color;
}
#endif
