// The arena and its sky. It gets no ink.
#pragma queue Scenery
#pragma instance float _DeepFog = .62
#define _Color vec4(1.)
#define _HighlightColor vec4(0.)
#define _RimColor vec4(0.)
#define _Opacity 1.
#define _Line 0.
#include "models"
