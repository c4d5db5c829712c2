// Smoke that boils: three patterns of noise, which a VolumeExplosionViewController fades into each other.
#pragma queue Effects
#pragma blend Over
#pragma depth test
#pragma property texture _NoiseTex = noise
#pragma property vec4 _NoiseChannelFactor = 1 0 0 0

#define FINISH
vec4 finish(vec4 pixel, vec2 place)
{
    vec3 channels = vec3(texture(_NoiseTex, place * .14).r, texture(_NoiseTex, place * .14 + .33).r, texture(_NoiseTex, place * .14 + .67).r);
    return pixel * smoothstep(.3, .6, dot(channels, _NoiseChannelFactor.xyz));
}
#include "quads"
