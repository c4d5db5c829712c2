namespace Vantorel;

/// <summary>Tells who plays: a plate for each player in the upper corners.</summary>
public sealed class UIFormPlayerInBattle : UIForm
{
    public UIPlayerInBattleWidget OurPlate = null!, OpponentPlate = null!;

    public void RefreshOpponent(PlayerBattleData data) => OpponentPlate.UpdateWidget(data, false);

    public void RefreshOur(PlayerBattleData data) => OurPlate.UpdateWidget(data, true);
}
