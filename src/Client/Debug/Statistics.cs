namespace Vantorel;

/// <summary>A line over all screens that tells how well the game keeps up.</summary>
public sealed class Statistics : UIBase
{
    public WzText info = null!;

    public void SetInfo(string text) => info.text = text;
}
