// A sky that is drawn after the scene before it. Its alpha says that it is there, or a picture of both would let shine through what it is laid over.
#pragma queue Scenery
#pragma instance float _Line = .999
#define _DeepFog 0.
#define _Color vec4(1.)
#define _HighlightColor vec4(0.)
#define _RimColor vec4(0.)
#define _Opacity 1.
#include "models"
