namespace Vantorel;

/// <summary>Lets the player change a badge part by part. The badge itself is changed, and is as before if the player would rather not.</summary>
public sealed class BadgeEditTool : ToolBase
{
    public BadgeEditTool(MapView? view, SyncData.Badge badge) : base(view) => HasForm<UIFormBadgeEdit>(form =>
    {
        Subscribe(form.CloseEvent, Close);
        form.Init(badge);
    }, modal: true);

    /// <summary>Draws the badge again where the player came from.</summary>
    public required Action Redraw { private get; init; }

    void Close()
    {
        Redraw();
        Destroy();
    }
}
