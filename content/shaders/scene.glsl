// Camera and light of what is being drawn.
layout(std140) uniform Scene
{
    mat4 toClip;
    vec4 toViewer;  // against the line of sight
    vec4 halfway;   // between key light and viewer
    vec4 eye;
    vec4 key;       // towards the key light
    vec4 keyColor;
    vec4 sky;
    vec4 ground;
    vec4 rim;
    vec4 fog;
    vec4 air;       // how much fog far things take at most, and whether gloss mirrors what lies around
};
