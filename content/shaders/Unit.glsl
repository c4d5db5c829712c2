// Who lives, and what is built. The line says how strong the ink around it is.
#pragma queue Solid
#pragma variant HIGHLIGHT
#pragma instance vec4 _Color = 1 1 1 1
#pragma instance vec4 _HighlightColor = 0 0 0 0
#pragma instance float _Opacity = 1
#pragma instance float _Line = 1
#define _DeepFog .62
#include "models"
