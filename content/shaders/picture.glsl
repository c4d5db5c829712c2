// Draws over a whole picture. Fragments read their own pixel by gl_FragCoord, or by at from 0 to 1.
#pragma queue Front
#pragma depth none
#pragma faces both
#pragma property texture _MainTex =

#ifdef VERTEX
out vec2 at;

void main()
{
    at = vec2(gl_VertexID << 1 & 2, gl_VertexID & 2);
    gl_Position = vec4(at * 2. - 1., 0., 1.);
}
#else
in vec2 at;
out vec4 pixel;
#endif
