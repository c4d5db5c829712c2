// What Unit and Scenery have in common. They declare the values of an instance.
#include "instances"
#include "light"

#ifdef VERTEX
flat out vec4 glow;
out vec4 color;         // with the ink mark as alpha
#if QUALITY == 2
out vec4 surface;       // normal and fog
out float shine;
#endif

void main()
{
    move();
    gl_Position = toClip * vec4(place, 1.);
    glow = _HighlightColor;
    color = vec4(paint.rgb * _Color.rgb, _Opacity < 1. ? _Opacity : _Line);
#if QUALITY == 2
    surface = vec4(facing, fogAt(place, _DeepFog));
    shine = paint.a;
#else
    color.rgb = mix(lit(color.rgb, paint.a, normalize(facing)), fog.rgb, fogAt(place, _DeepFog));
#endif
}
#else
flat in vec4 glow;
in vec4 color;
#if QUALITY == 2
in vec4 surface;
in float shine;
#endif
out vec4 pixel;

void main()
{
    vec3 seen = color.rgb;
#if QUALITY == 2
    seen = mix(lit(seen, shine, normalize(surface.xyz)), fog.rgb, surface.w);
#endif
    pixel = vec4(mix(seen, glow.rgb, glow.a), color.a);
}
#endif
