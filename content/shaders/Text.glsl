// The looks of texts. Outline and shadow are pictures of their own, which the label writes behind its letters, so this draws as
// the interface does. Lengths are units of the layout.
#pragma property float _Outline = 0
#pragma property vec4 _OutlineColor = 0 0 0 0
#pragma property vec4 _Shadow = 0 0 0 0
#pragma property vec4 _ShadowColor = 0 0 0 0
#include "Interface"
