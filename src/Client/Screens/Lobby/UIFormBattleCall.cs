namespace Vorrak;

/// <summary>The way into a battle.</summary>
public sealed class UIFormBattleCall : UIForm
{
    public readonly UIAction BattleEvent = new();

    public UISelectableItem Battle = null!;
}
