/*
 * Declares an example window's content: a pane, a scroll list and an event that passes a ladder
 * row.
 */
namespace Vantorel;

public sealed class UIExample : UIWindowContent
{
    public readonly UIAction<UILadderExampleRow> RowClickedEvent = new();
    public UIPane Pane = null!;
    public UIScrollList Places = null!;
}
