using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>A scroll view whose content can be moved in the player's hand.</summary>
public class UIScrollRect : ScrollView
{
    /// <summary>What the player holds stays under the pointer: the start of a drag moves along.</summary>
    public void UpdateContentAchoredPosition(Vector2 delta) => ShiftContent(delta);
}
