// A part that somebody thinks of putting on: a body of light, across which a bright line runs from the hat down.
#pragma queue Faded
#pragma blend Fade
#pragma instance vec4 _FillUp = .23 .66 1 1
#pragma instance vec4 _FillDown = .04 .26 .46 1
#pragma instance vec4 _RimUp = 1 1 1 1
#pragma instance vec4 _RimDown = 1 1 1 1
// Heights between which the colours change.
#pragma instance vec4 _HeightRemap = 0 2.5 0 1
#pragma instance float _Opacity = 1
#pragma instance float _ScanlineValue = 0
#pragma instance float _ScanlineWide = 10
#include "instances"
#include "light"

#ifdef VERTEX
out vec4 color;
out float height;
flat out vec2 scanline;

void main()
{
    move();
    gl_Position = toClip * vec4(place, 1.);
    vec3 n = normalize(facing);
    float up = mix(_HeightRemap.z, _HeightRemap.w, clamp((place.y - _HeightRemap.x) / (_HeightRemap.y - _HeightRemap.x), 0., 1.));
    float edge = smoothstep(.35, 1., 1. - abs(dot(n, normalize(eye.xyz - place))));
    // A little of the part's own paint, so that lamps and hats can be told apart.
    vec3 fill = mix(_FillDown.rgb, _FillUp.rgb, up) * (.9 + .35 * n.y) + paint.rgb * .22;
    color = vec4(mix(fill, mix(_RimDown.rgb, _RimUp.rgb, up), edge * .85), (.7 + .3 * edge) * _Opacity);
    height = place.y;
    scanline = vec2(_ScanlineValue, _ScanlineWide);
}
#else
in vec4 color;
in float height;
flat in vec2 scanline;
out vec4 pixel;

void main()
{
    // At rest the line waits over all hats.
    float line = max(0., 1. - abs(height - 6. - scanline.x) * scanline.y * .35);
    // Fine lines, as on a lantern slide
    float raster = .92 + .08 * sin(height * 90.);
    pixel = vec4(mix(color.rgb * raster, vec3(1.), line * .8), min(1., color.a + line * .5 * color.a));
}
#endif
