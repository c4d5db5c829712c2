// How solid things are lit. All in gamma space; the shade of their own parts lies in the vertices.
#include "scene"

// What the key light adds: nothing in a shadow.
vec3 sunlit(vec3 color, float shine, vec3 n)
{
    if (shine >= .75)
        return vec3(0.);
    float light = clamp(dot(n, key.xyz) * .9 + .12, 0., 1.);
    float spot = max(dot(n, halfway.xyz), 0.);
    spot *= spot; spot *= spot; spot *= spot; spot *= spot;
    return keyColor.rgb * (color * light + spot * shine * 1.4);
}

uniform sampler2D surrounding;      // a sphere unfolded into a square, see src/Engine/Drawing/Pictures/Surrounding.cs

// By how much gloss grows brighter or darker for what it mirrors. Brass shows most of it, lacquer a third: crews keep their colours.
vec3 mirrored(float shine, vec3 n)
{
    if (air.y < .5 || shine < .1 || shine >= .75)
        return vec3(1.);
    vec3 way = reflect(-toViewer.xyz, n);
    way /= abs(way.x) + abs(way.y) + abs(way.z);
    vec2 at = way.y > 0. ? way.xz : (1. - abs(way.zx)) * vec2(way.x < 0. ? -1. : 1., way.z < 0. ? -1. : 1.);
    vec3 there = textureLod(surrounding, at * .5 + .5, 0.).rgb;
    there = mix(vec3(dot(there, vec3(.3, .5, .2))), there, .4);
    float gloss = shine * 2.;
    return mix(vec3(1.), .55 + 1.25 * there * there, gloss * gloss * gloss * .9);
}

// n has length 1. Shine: 0 matte, up to .5 gloss, 1 lit from inside.
vec3 lit(vec3 color, float shine, vec3 n)
{
    float up = n.y * .5 + .5;
    if (shine >= .75)
        return color * (.90 + .24 * up);
    float edge = 1. - abs(dot(n, toViewer.xyz));
    edge *= edge * edge * up;
    return (color * mix(ground.rgb, sky.rgb, up) + sunlit(color, shine, n)) * mirrored(shine, n) + rim.rgb * (edge * (.4 + 1.2 * shine));
}

// Far things fade into the air, and those below the arena, by as much as deepest says.
float fogAt(vec3 place, float deepest)
{
    float far = clamp((dot(eye.xyz - place, toViewer.xyz) - 52.) / 43., 0., 1.);
    float deep = clamp((place.y + .6) / -7., 0., 1.);
    return 1. - (1. - air.x * far) * (1. - deepest * deep);
}
