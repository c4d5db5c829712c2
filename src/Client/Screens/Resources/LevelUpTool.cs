/*
 * Opens the level-up form as a modal, fills it and plays its sound; closing the form destroys the
 * tool.
 */
namespace Vantorel;

/// <summary>Celebrates a new level.</summary>
public sealed class LevelUpTool : ToolBase
{
    public LevelUpTool(MapView? view) : base(view)
    {
        this.DestroyTutorialBuilderTool();
        HasForm<UIFormLevelUP>(form =>
        {
            Subscribe(form.CloseEvent, () => Destroy());
            form.Refresh();
            WzAudioManager.get.PlaySound2D(AudioConstants.LevelUp);
        }, modal: true);
    }
}
