// Who lives, and what is built. The line says how strong the ink around it is.
#pragma queue Solid
// Adds light to edges: hits and buffs.
#pragma variant HIGHLIGHT
// Burns away from level 0 to 1, in spots that the noise gives.
#pragma variant INCINERATION
// Only what stands above the level is there yet; the level is a height in metres.
#pragma variant TELEPORTATION
#pragma instance vec4 _Color = 1 1 1 1
#pragma instance vec4 _HighlightColor = 0 0 0 0
#pragma instance vec4 _RimColor = 0 0 0 0
#pragma instance float _Opacity = 1
#pragma instance float _Line = 1
#pragma instance float _IncinerationLevel = 0
#pragma instance float _IncinerationWide = .15
#pragma instance float _IncinerationScale = 1
#pragma property texture _Gradient = fire
#pragma property texture _NoiseTex = noise
#define _DeepFog .62

#ifdef INCINERATION
#define BURNS
float burns(vec3 body, float scale)
{
    return texture(_NoiseTex, (body.xy + body.zz) * .35 * scale).r * .7 + clamp(body.y / 4., 0., 1.) * .3;
}
#endif
#ifdef TELEPORTATION
#define BURNS
float burns(vec3 body, float scale)
{
    return body.y;
}
#endif
#include "shadows"
#include "models"
