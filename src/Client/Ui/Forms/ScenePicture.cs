/*
 * Shrinks a picture and blurs it in repeated passes, sideways into a helper texture and then
 * upright into the result, which the caller owns.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Softens pictures of what the player sees.</summary>
static class ScenePicture
{
    // A softened picture needs no more.
    const int MostLines = 480;
    const int Rounds = 3;

    static readonly int Radius = Shaders.Id("_Radius");

    /// <summary>A small, soft copy.</summary>
    public static RenderTexture Soften(RenderTexture picture)
    {
        // At least halved: 720 lines become 360, while 1920 lines are scaled by 0.25 to 480.
        var scale = Math.Min(0.5f, (float)MostLines / picture.Height);
        var (width, height) = (Math.Max(1, (int)(picture.Width * scale)), Math.Max(1, (int)(picture.Height * scale)));
        var soft = new RenderTexture(width, height, depthBits: 0);
        using var help = new RenderTexture(width, height, depthBits: 0);
        var blur = new Material(Shaders.Find("Blur"));
        var from = picture;
        for (var round = 0; round < Rounds; round++)
        {
            blur.Set(Radius, new Vector4(0.5f / width, 0, 0, 0));
            Draw.Into(help, blur, from);
            blur.Set(Radius, new Vector4(0, 0.5f / height, 0, 0));
            Draw.Into(soft, blur, help);
            // Later rounds blur the result again; the helper between them keeps a pass from
            // reading the texture it draws into.
            from = soft;
        }
        return soft;
    }
}
