using System.Numerics;
using Vantorel.Engine;
using static System.FormattableString;

namespace Vantorel;

/// <summary>A line through the last values of something, stretched so that the lowest lies on its bottom edge and the highest on its top.</summary>
public sealed class Graph : UILineRenderer
{
    readonly List<float> values = [];

    public int maxPoints = 50;

    public WzText minPointText = null!, maxPointText = null!, currentPointText = null!, avgPointText = null!;
    public UIRect minMarker = null!, maxMarker = null!;

    float lowest, highest;

    public Graph() => width = 0.75f;

    /// <summary>What it stands on, together with its labels.</summary>
    public SceneObject Panel => Object.Parent!;

    public void AddPoint(float value)
    {
        if (values.Count == maxPoints)
            values.RemoveAt(0);
        values.Add(value);
        (lowest, highest) = (values.Min(), values.Max());
        currentPointText.text = Invariant($"Current: {value:F1}");
        avgPointText.text = Invariant($"Avg: {values.Average():F1}");
        minPointText.text = Invariant($"Min: {lowest:F1}");
        maxPointText.text = Invariant($"Max: {highest:F1}");
        minMarker.AnchoredPosition = PointAt(values.IndexOf(lowest));
        maxMarker.AnchoredPosition = PointAt(values.IndexOf(highest));
        UpdatePoints([.. values.Select((_, i) => Rect.Corner + PointAt(i))]);
    }

    public void Clear()
    {
        values.Clear();
        UpdatePoints([]);
    }

    /// <summary>From the lower left corner. Values that are all the same lie flat at the bottom.</summary>
    public Vector2 PointAt(int index) =>
        Rect.Size * new Vector2((float)index / maxPoints, highest > lowest ? (values[index] - lowest) / (highest - lowest) : 0);
}
