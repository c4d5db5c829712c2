namespace Vorrak;

/// <summary>What of the hand a gamepad can choose.</summary>
public interface ISelectableInDeploy
{
    void Select(UIFormDeployVorrak parent, bool instantly);
    bool IsVisible();
    bool IsNavigationLocked();
    bool IsSelected(UIFormDeployVorrak parent);
}
