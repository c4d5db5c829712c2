namespace Vantorel;

/// <summary>Celebrates a new level.</summary>
public sealed class LevelUpTool : ToolBase
{
    const string Fanfare = "gui_level_up";

    public LevelUpTool(MapView? view) : base(view)
    {
        this.DestroyTutorialBuilderTool();
        HasForm<UIFormLevelUP>(form =>
        {
            Subscribe(form.CloseEvent, () => Destroy());
            form.Refresh();
            WzAudioManager.get.PlaySound2D(Fanfare);
        }, modal: true);
    }
}
