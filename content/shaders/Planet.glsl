// One flat layer of a far globe, lit and drawn as if it were round: see src/Client/Arena/Props/PlanetViewController.cs. Its radius is 1.
#pragma queue Effects
#pragma blend Over
#pragma depth test
#pragma property texture _NoiseTex = noise
#pragma property vec4 _ImageTransform_ST = 1 1 0 0
#pragma property vec4 _LightDirection = 0 1 0 0
#pragma property vec4 _Color = 1 1 1 1
// How much of the globe it leaves free: 0 covers all.
#pragma property float _Free = 0
#include "instances"
#include "scene"

#ifdef VERTEX
out vec2 at;

void main()
{
    move();
    gl_Position = toClip * vec4(place, 1.);
    at = position.xz;
}
#else
in vec2 at;
out vec4 pixel;

void main()
{
    float away = dot(at, at);
    if (away > 1.)
        discard;
    vec3 n = vec3(at.x, sqrt(1. - away), at.y);
    vec2 map = vec2(atan(n.x, n.y), asin(n.z)) * .16;
    float pattern = texture(_NoiseTex, map * _ImageTransform_ST.xy + _ImageTransform_ST.zw).r;
    float light = clamp(dot(n, normalize(_LightDirection.xyz)) * .9 + .25, .12, 1.);
    pixel = vec4(_Color.rgb * light, 1.) * (_Color.a * (_Free > 0. ? smoothstep(_Free, _Free + .06, pattern) : 1.));
}
#endif
