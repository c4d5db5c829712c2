// Copies of one model in one draw call: each has some values of its own, then three rows for each bone.
#ifdef VERTEX
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in uint bone;
layout(location = 3) in vec4 paint;     // colour with baked shade; alpha is the shine

layout(std140) uniform Instances { vec4 row[1024]; };
uniform int rowsEach;

#ifndef VALUES
#define VALUES 0
#endif

vec3 place;     // in the world
vec3 facing;    // the normal there, not of length 1

void move()
{
    int at = gl_InstanceID * rowsEach + VALUES + int(bone) * 3;
    vec4 x = row[at], y = row[at + 1], z = row[at + 2];
    vec4 from = vec4(position, 1.);
    place = vec3(dot(x, from), dot(y, from), dot(z, from));
    facing = vec3(dot(x.xyz, normal), dot(y.xyz, normal), dot(z.xyz, normal));
}
#endif
