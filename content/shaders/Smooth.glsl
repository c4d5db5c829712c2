// Smooths the steps of slanting edges. What has no alpha was there before the scene, and stays as it is.
#include "picture"

#ifdef FRAGMENT
const int REACH = 10;       // pixels that are followed along an edge, each way

// Of all colours, green and red say most.
float light(vec4 color) { return dot(color.rgb, vec3(.30, .59, .11)) + color.a * .25; }
vec4 beside(int x, int y) { return texelFetch(_MainTex, ivec2(gl_FragCoord.xy) + ivec2(x, y), 0); }

void main()
{
    vec4 here = beside(0, 0), west = beside(-1, 0), east = beside(1, 0), south = beside(0, -1), north = beside(0, 1);
    float middle = light(here), w = light(west), e = light(east), s = light(south), n = light(north);
    float brightest = max(middle, max(max(w, e), max(s, n))), darkest = min(middle, min(min(w, e), min(s, n)));
    float contrast = brightest - darkest;
    if (contrast < max(.03, brightest * .06) || here.a + west.a + east.a + south.a + north.a == 0.)
        discard;

    float sw = light(beside(-1, -1)), se = light(beside(1, -1)), nw = light(beside(-1, 1)), ne = light(beside(1, 1));
    float lying = abs(nw + sw - 2. * w) + 2. * abs(n + s - 2. * middle) + abs(ne + se - 2. * e);
    float standing = abs(nw + ne - 2. * n) + 2. * abs(w + e - 2. * middle) + abs(sw + se - 2. * s);
    bool isLying = lying >= standing;

    // The edge runs between this pixel and the neighbour that differs most.
    float below = isLying ? s : w, above = isLying ? n : e;
    bool isAbove = abs(above - middle) >= abs(below - middle);
    float step = isAbove ? 1. : -1., rise = abs((isAbove ? above : below) - middle), between = ((isAbove ? above : below) + middle) * .5;
    vec2 size = 1. / vec2(textureSize(_MainTex, 0)), at = gl_FragCoord.xy * size;
    vec2 across = (isLying ? vec2(0., size.y) : vec2(size.x, 0.)) * step, along = isLying ? vec2(size.x, 0.) : vec2(0., size.y);

    // Follows it both ways to where it steps aside.
    vec2 line = at + across * .5;
    float back = 0., ahead = 0., backEnd = 0., aheadEnd = 0.;
    for (int i = 0; i < REACH && abs(backEnd) < rise * .25; i++)
        backEnd = light(textureLod(_MainTex, line - along * ++back, 0.)) - between;
    for (int i = 0; i < REACH && abs(aheadEnd) < rise * .25; i++)
        aheadEnd = light(textureLod(_MainTex, line + along * ++ahead, 0.)) - between;

    // Near such a step the true edge cuts through this pixel.
    bool isCut = (back < ahead ? backEnd : aheadEnd) < 0. != middle < between;
    float part = isCut ? .5 - min(back, ahead) / (back + ahead) : 0.;
    // A single point that sticks out is softened, too.
    float mean = (2. * (n + s + e + w) + nw + ne + sw + se) / 12.;
    float lonely = smoothstep(0., 1., clamp(abs(mean - middle) / contrast, 0., 1.));
    pixel = textureLod(_MainTex, at + across * max(part, lonely * lonely * .6), 0.);
}
#endif
