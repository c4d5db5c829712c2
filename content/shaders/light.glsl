// How solid things are lit. All in gamma space, without shadow maps: the shade lies in the vertices.
#include "scene"

// n has length 1. Shine: 0 matte, up to .5 gloss, 1 lit from inside.
vec3 lit(vec3 color, float shine, vec3 n)
{
    float up = n.y * .5 + .5;
    if (shine >= .75)
        return color * (.90 + .24 * up);
    float light = clamp(dot(n, key.xyz) * .9 + .12, 0., 1.);
    float gloss = shine * 2.;
    float edge = 1. - abs(dot(n, toViewer.xyz));
    edge *= edge * edge * up;
    float spot = max(dot(n, halfway.xyz), 0.);
    spot *= spot; spot *= spot; spot *= spot; spot *= spot;
    return color * (mix(ground.rgb, sky.rgb, up) + keyColor.rgb * light)
        + rim.rgb * (edge * (.4 + .6 * gloss))
        + keyColor.rgb * (spot * gloss * .7);
}

// Far things fade into the air, and those below the arena, by as much as deepest says.
float fogAt(vec3 place, float deepest)
{
    float far = clamp((dot(eye.xyz - place, toViewer.xyz) - 52.) / 43., 0., 1.);
    float deep = clamp((place.y + .6) / -7., 0., 1.);
    return 1. - (1. - air.x * far) * (1. - deepest * deep);
}
