// Somebody who is not there yet: a body of light with a bright outline.
#pragma queue Faded
#pragma blend Fade
// Fades in below the level, where the body itself has not arrived.
#pragma keyword USE_TELEPORT_ON
#pragma instance vec4 _Color = .6 .87 1 .54
#pragma instance vec4 _OutlineColor = 1 1 1 1
#pragma instance float _OutlineWide = .45
#pragma instance float _Opacity = .88
#pragma instance float _GhostMinFillLevel = .42
#pragma instance float _GhostFadeoutWide = .3
#pragma instance float _IncinerationLevel = 0
#include "instances"
#include "light"

#ifdef VERTEX
out vec4 color;

void main()
{
    move();
    gl_Position = toClip * vec4(place, 1.);
    vec3 n = normalize(facing);
    float away = 1. - abs(dot(n, toViewer.xyz));
    vec3 body = mix(lit(paint.rgb, paint.a, n), _Color.rgb * (.88 + .26 * n.y), max(_Color.a, _GhostMinFillLevel));
    color = vec4(mix(body, _OutlineColor.rgb, _OutlineColor.a * smoothstep(1. - _OutlineWide, 1., away)), _Opacity);
#ifdef USE_TELEPORT_ON
    color.a *= clamp((_IncinerationLevel - place.y) / _GhostFadeoutWide, 0., 1.);
#endif
}
#else
in vec4 color;
out vec4 pixel;

void main()
{
    pixel = color;
}
#endif
