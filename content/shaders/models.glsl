// What everything has in common that is made of models. The shaders that include it declare the values of an instance.
#include "instances"
#include "light"

// At the highest quality each pixel is lit, otherwise each corner.
#ifdef FINEST
#define LIT_PIXELS
#endif

vec3 seen(vec3 color, float shine, vec3 n, float inFog, vec4 edge)
{
    color = mix(lit(color, shine, n), fog.rgb, inFog);
#ifdef HIGHLIGHT
    float away = 1. - abs(dot(n, toViewer.xyz));
    color = mix(color, edge.rgb, edge.a * away);
#endif
    return color;
}

#ifdef VERTEX
flat out vec4 glow;
out vec4 color;         // with the ink mark as alpha
#ifdef LIT_PIXELS
flat out vec4 rimLight;
out vec4 surface;       // normal and fog
out float shine;
#endif
#ifdef SHADOWED
out vec4 spot;          // in the world, with the way from the viewer
#ifndef LIT_PIXELS
out vec3 sunny;         // what is missing in a shadow
out vec3 normalThere;
#endif
#endif
#ifdef BURNS
out vec3 body;          // where on the body, in metres
flat out vec3 burning;  // level, width of the edge, scale of the noise
#endif

void main()
{
    move();
    gl_Position = toClip * vec4(place, 1.);
    glow = _HighlightColor;
    // Neighbours get marks a little apart, so that the ink finds a line between them, too.
    float mark = _Line < 1. ? _Line : 1. - .35 * fract(float(gl_InstanceID * 2 + rowsEach) * .2 + .01);
    color = vec4(paint.rgb * _Color.rgb, _Opacity < 1. ? _Opacity : mark);
    float inFog = fogAt(place, _DeepFog);
#ifdef SHADOWED
    spot = vec4(place, dot(eye.xyz - place, toViewer.xyz));
#endif
#ifdef LIT_PIXELS
    rimLight = _RimColor;
    surface = vec4(facing, inFog);
    shine = paint.a;
#else
    vec3 n = normalize(facing);
#ifdef SHADOWED
    sunny = sunlit(color.rgb, paint.a, n) * mirrored(paint.a, n) * (1. - inFog);
    normalThere = n;
#endif
    color.rgb = seen(color.rgb, paint.a, n, inFog, _RimColor);
#endif
#ifdef BURNS
    body = vec3(position.x, place.y, position.z);
    burning = vec3(_IncinerationLevel, _IncinerationWide, _IncinerationScale);
#endif
}
#else
flat in vec4 glow;
in vec4 color;
#ifdef LIT_PIXELS
flat in vec4 rimLight;
in vec4 surface;
in float shine;
#endif
#ifdef SHADOWED
in vec4 spot;
#ifndef LIT_PIXELS
in vec3 sunny;
in vec3 normalThere;
#endif
#endif
#ifdef BURNS
in vec3 body;
flat in vec3 burning;
#endif
out vec4 pixel;

void main()
{
    vec3 final = color.rgb;
#ifdef LIT_PIXELS
    vec3 n = normalize(surface.xyz);
    final = seen(final, shine, n, surface.w, rimLight);
#ifdef SHADOWED
    vec3 sunny = sunlit(color.rgb, shine, n) * mirrored(shine, n) * (1. - surface.w);
#define normalThere n
#endif
#endif
#ifdef SHADOWED
    final -= sunny * (1. - sunAt(spot.xyz, normalThere, spot.w));
#endif
    final = mix(final, glow.rgb, glow.a);
#ifdef BURNS
    // What lies below the level is gone, and the gradient colours the edge above it.
    float over = burns(body, burning.z) - burning.x;
    if (over < 0.)
        discard;
    float edge = over / max(burning.y, .001);
    if (edge < 1.)
        final = mix(texture(_Gradient, vec2(edge, .5)).rgb, final, edge * edge);
#endif
    pixel = vec4(final, color.a);
}
#endif
