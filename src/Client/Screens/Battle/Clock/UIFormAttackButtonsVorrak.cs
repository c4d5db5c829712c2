/*
 * Passes a click on the end button to whoever listens to BackButtonClickedEvent, and lets callers
 * hide the back button alone or switch Root.
 */
using Vantorel.Engine;

namespace Vorrak;

/// <summary>The way out of a battle.</summary>
public sealed class UIFormAttackButtonsVorrak : UIForm
{
    public readonly UIAction BackButtonClickedEvent = new();

    public SceneObject Root = null!;
    public UISelectableItem BackButton = null!;

    public void DisableBackButton() => BackButton.SetActive(false);

    public void Activate(bool active) => Root.Active = active;

    public void EndButtonClicked() => InvokeUIAction(BackButtonClickedEvent);
}
