// Flat pictures with a colour at each corner. A shader that defines FINISH changes each pixel at last, by its function finish(pixel, place).
// One that defines SOLID shows what a camera has taken, which says nothing by its alpha.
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
#ifdef FINISH
out vec2 place;
#endif

void main()
{
    gl_Position = toClip * vec4(position, 1.);
    at = uv;
#ifdef SHIFTED
    at = uv * _MainTex_ST.xy + _MainTex_ST.zw;
#endif
    color = paint * vec4(_Color.rgb * _Color.a, _Color.a);
#ifdef FINISH
    place = position.xy;
#endif
}
#else
in vec2 at;
in vec4 color;
#ifdef FINISH
in vec2 place;
#endif
out vec4 pixel;

void main()
{
    pixel = texture(_MainTex, at);
#ifdef SOLID
    pixel.a = 1.;
#endif
    pixel *= color;
#ifdef FINISH
    pixel = finish(pixel, place);
#endif
}
#endif
