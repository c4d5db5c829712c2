/*
 * Callers drive the wait from outside: SetText brings up the wheel and the hint, the button is
 * switched separately, and a click only raises HomeEvent, so leaving is up to its subscribers.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Asks the player to wait, over everything.</summary>
public sealed class UIFormBlurScreen : UIForm
{
    /// <summary>The player is tired of waiting.</summary>
    public readonly UIAction HomeEvent = new();

    public SceneObject returnHomeButton = null!;
    public WzText returnHomeButtonText = null!;
    public SceneObject wheel = null!;
    public SceneObject hint = null!;
    public WzText hintText = null!;

    public void SetText(string text)
    {
        wheel.Active = true;
        hintText.text = text;
        // An empty text hides the hint but leaves the wheel; any other shows it, even after
        // HideText.
        hint.Active = text != "";
    }

    /// <summary>
    /// Keeps the text, so ShowText can bring it back.
    /// </summary>
    public void HideText() => hint.Active = false;

    [Given] public void ShowText() => hint.Active = true;

    public void HideButton() => returnHomeButton.Active = false;

    public void ShowButton() => returnHomeButton.Active = true;

    public void OnButtonClick() => InvokeUIAction(HomeEvent);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        returnHomeButtonText.text = GlobalConstants.FormVorrakBattleResultConstants.ReturnHome;
    }
}
