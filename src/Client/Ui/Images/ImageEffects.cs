using Vantorel.Engine;

namespace Vantorel;

/// <summary>Hides an image without switching it off, so that layout and clicks stay as they are.</summary>
public sealed class ImageEffects : QuadsEffect
{
    bool hidden;

    public bool clearMesh
    {
        get => hidden;
        set
        {
            if (hidden == value)
                return;
            hidden = value;
            Refresh();
        }
    }

    protected override void Change(Quads quads)
    {
        if (hidden)
            quads.Clear();
    }
}
