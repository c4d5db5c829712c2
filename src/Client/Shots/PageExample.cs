namespace Vantorel;

/// <summary>A long page, for the pictures of decks.</summary>
public sealed class UIPageExample : UIScrollItem;

/// <summary>A thing on a shelf.</summary>
public sealed class UIShelfExampleRow : UIScrollItem<LadderExample>
{
    public WzText Title = null!;

    protected override void Show(LadderExample data) => Title.text = data.Who;
}
