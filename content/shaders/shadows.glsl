// Asks the map of shadows. See src/Engine/Drawing/Shadows.
#include "scene"

layout(std140) uniform Shadows
{
    mat4 toMap[4];      // from the world to each part of the map, which has all from 0 to 1
    vec4 ends;          // up to which distance each part counts
    vec4 pixels;        // how large a pixel is there, in metres
    vec4 mapInfo;       // how many parts there are, how far shadows are seen, how wide an edge is on the map
};
uniform sampler2DShadow shadowMap;

// How much of the light reaches a place, from 0 to 1. Depth is its way from the viewer, n its normal.
float sunAt(vec3 place, vec3 n, float depth)
{
    if (mapInfo.x < .5 || depth > mapInfo.y)
        return 1.;
    int part = 0;
    if (mapInfo.x > 1.5)
        part = int(dot(step(ends, vec4(depth)), vec4(1.)));
    // A surface must not throw its own shadow on its neighbours in the map.
    vec3 at = (toMap[part] * vec4(place + (n + key.xyz) * (pixels[part] * 2.5), 1.)).xyz;
    if (at != clamp(at, 0., 1.))
        return 1.;
    if (mapInfo.x > 1.5)
        at.xy = (at.xy + vec2(part % 2, part / 2)) * .5;
    float wide = mapInfo.z * .25;
    float sun = 0.;
    // A texture gives the mean of four pixels, so sixteen looks make a smooth edge.
    for (float y = -1.5; y < 2.; y++)
        for (float x = -1.5; x < 2.; x++)
            sun += texture(shadowMap, vec3(at.xy + vec2(x, y) * wide, at.z));
    return sun * .0625;
}
