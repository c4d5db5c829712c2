using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Stands on a thing of the lobby that wants a small label, and says which and what it reads.</summary>
public class BubbleSettings : Component
{
    const float DEFAULT_SCALE = 0.1f;

    public string BubbleCode = "ArenaBubble";

    /// <summary>The key of its text.</summary>
    public string HintValueL10N = "";

    /// <summary>From the thing to the label, in metres of the world.</summary>
    public Vector3 Offset;

    public Vector3 DefaultScale = new(DEFAULT_SCALE);

    /// <summary>It grows with its distance, between these two.</summary>
    public bool AutoScale;
    public float MinScale = BubbleController.MIN_SCALE, MaxScale = BubbleController.MAX_SCALE;

    public virtual string GetHintValue() => L10N.GetLocalizedOrInputValue(HintValueL10N);
}
