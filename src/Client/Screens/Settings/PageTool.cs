namespace Vantorel;

/// <summary>A page of the game's own words, which needs no connection: the terms, what becomes of the player's data, what parents want to know.</summary>
public sealed class PageTool : ToolBase
{
    public PageTool(MapView? view, string title, string text) : base(view) => HasWindow<UITextPage>((page, window) =>
    {
        window.SetFormTitle(title);
        page.Words.text = text;
    });
}
