/*
 * Hands the camera and light values to the shaders through one shared uniform buffer. DrawList
 * calls the public Use before it draws a group of copies; that works out the values from the view,
 * the light and whether the group leans. The private Use then uploads them, unless they equal the
 * last ones.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Vantorel.Engine;

/// <summary>Camera and light as the shaders read them. The order is that of the block in content/shaders/scene.glsl.</summary>
[StructLayout(LayoutKind.Sequential)]
record struct SceneValues
{
    static uint buffer;
    static SceneValues last;

    Matrix4x4 toClip;
    Vector4 toViewer, halfway, eye;
    Vector4 key, keyColor, sky, ground, rim, fog, air;

    public static void Use(in View view, Light? light, bool leaning)
    {
        var forward = leaning ? view.LeaningForward : view.Forward;
        var key = light == null ? Vector3.Normalize(new Vector3(-0.45f, 0.78f, 0.44f)) : Vector3.Transform(-Vector3.UnitZ, light.Object.Rotation);
        // Comes after the key direction, which still has to see that there was no light. Dawn
        // lends only colours and fog.
        light ??= Dawn;
        Use(new SceneValues
        {
            toClip = leaning ? view.LeaningToClip : view.ToClip,
            toViewer = new Vector4(-forward, 0),
            halfway = new Vector4(Vector3.Normalize(key - forward), 0),
            eye = new Vector4(view.Eye, 0),
            key = new Vector4(key, 0),
            keyColor = light.Color,
            sky = light.Sky,
            ground = light.Ground,
            rim = light.Rim,
            fog = light.Fog,
            air = new Vector4(light.FarFog, Surrounding.Seen == null ? 0 : 1, 0, 0),
        });
    }

    static Light Dawn { get; } = new();

    static unsafe void Use(in SceneValues values)
    {
        var gl = Gpu.Gl;
        // The first call makes the buffer and uploads in any case, as last holds nothing real yet.
        if (buffer == 0)
            buffer = gl.GenBuffer();
        else if (values == last)
            return;
        last = values;
        gl.BindBufferBase(BufferTargetARB.UniformBuffer, ShaderProgram.SceneBlock, buffer);
        fixed (SceneValues* data = &values)
            gl.BufferData(BufferTargetARB.UniformBuffer, (nuint)sizeof(SceneValues), data, BufferUsageARB.StreamDraw);
    }
}
