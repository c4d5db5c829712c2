// A picture of the interface as hammered metal: what is bright stands out, and has light on one side and shade on the other.
#pragma queue Front
#pragma blend Over
#pragma depth none
#pragma keyword USE_GRAYSCALE_ON
// The way in which the light goes, as the picture sees it
#pragma property vec4 _FakeLightDirection = 0 0 1 0

#define FINISH
vec4 finish(vec4 pixel, vec2 place);
#include "quads"

#ifndef VERTEX
float heightAt(vec2 spot)
{
    vec4 there = texture(_MainTex, spot);
    return there.a * .5 + dot(there.rgb, vec3(.3, .59, .11));
}

vec4 finish(vec4 pixel, vec2 place)
{
    vec2 next = 1.5 / vec2(textureSize(_MainTex, 0));
    vec2 slope = vec2(heightAt(at + vec2(next.x, 0.)) - heightAt(at - vec2(next.x, 0.)),
        heightAt(at - vec2(0., next.y)) - heightAt(at + vec2(0., next.y)));
    float light = 1.4 * dot(slope, _FakeLightDirection.xy);
#ifdef USE_GRAYSCALE_ON
    pixel.rgb = vec3(dot(pixel.rgb, vec3(.3, .59, .11)));
#endif
    return vec4(clamp(pixel.rgb * (1. + min(light, 0.)) + pixel.a * max(light, 0.), 0., pixel.a), pixel.a);
}
#endif
