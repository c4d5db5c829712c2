using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>The switch that lays a battle on the player's own table, where there is a device for that.</summary>
public sealed class UIFormARBattle : UIForm
{
    public readonly UIAction ARClickedEvent = new();

    public UISelectableItem ARButton = null!;

    /// <summary>Behind the button: one while the battle is on the screen alone, one while it lies on the table.</summary>
    public SceneObject BackBlue = null!, BackRed = null!;

    /// <summary>Where it stands in a replay.</summary>
    public Vector2 ReplayPos = new(-45, -300);

    public UIRect RootGroup = null!;

    public void ARButtonClicked()
    {
        InvokeUIAction(ARClickedEvent);
        Show(isOn: ARManager.get.State != ARManager.ARCurrestStatus.not_active);
    }

    public void ToReplayPos() => RootGroup.AnchoredPosition = ReplayPos;

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        Show(isOn: ARManager.Availability == ARManager.ARAvailability.on);
    }

    void Show(bool isOn) => (BackBlue.Active, BackRed.Active) = (!isOn, isOn);
}
