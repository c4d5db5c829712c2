// Copies a picture, as large as the place for it.
#include "picture"

#ifdef FRAGMENT
void main()
{
    pixel = texture(_MainTex, at);
}
#endif
