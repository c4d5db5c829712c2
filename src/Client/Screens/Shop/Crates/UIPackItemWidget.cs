using Vantorel;

namespace Vorrak;

/// <summary>One thing out of a crate, or one reward.</summary>
public sealed class UIPackItemWidget : UIBase
{
    public CardItem? Data { get; private set; }

    /// <param name="noScale">A still picture: without counters, progress and hints.</param>
    public void Refresh(CardItem? data, bool noScale) => Data = data;
}
