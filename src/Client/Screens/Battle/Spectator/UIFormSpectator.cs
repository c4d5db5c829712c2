using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// What somebody sees of a battle who only watches it: both players, the cards that each has shown, the oil of the side that he follows, the clock.
/// </summary>
public sealed class UIFormSpectator : UIForm
{
    public readonly UIAction CloseEvent = new();

    /// <summary>The opponent's cards, face down until they are played, then ours.</summary>
    public List<UISpectatorCardWidget> Player1Cards = [], Player2Cards = [];

    /// <summary>The opponent's plate, then ours.</summary>
    public UIPlayerInBattleWidget Player1 = null!, Player2 = null!;

    public WzText EnergyCounter = null!;
    public UIAttackTimer Timer = null!;
    public Image EventIcon = null!;

    readonly List<int> theirs = [], ours = [];

    public void Init(VorrakMapView view)
    {
        var options = view.GetBattleOptions();
        Player1.UpdateWidget(options.Of(view.GetOpponentSide()), our: false);
        Player2.UpdateWidget(options.Of(view.GetOurSide()), our: false);
        SetupGameMode(options);
    }

    public void SetupGameMode(in BattleOptions options) => ModeIcon.Show(EventIcon, options);

    /// <summary>Turns a card over when it is played for the first time.</summary>
    public void DeployCard(int cardCode, bool enemy)
    {
        var (shown, places) = enemy ? (theirs, Player1Cards) : (ours, Player2Cards);
        if (HeroicCardsHelper.IsSpecialCodeForHeroes(cardCode) || shown.Contains(cardCode) || shown.Count == places.Count)
            return;
        places[shown.Count].Deploy(new(cardCode, 1));
        shown.Add(cardCode);
    }

    public void UpdateTimer(float timeLeft, bool battleStarted, bool realOvertimeWas) => Timer.ShowTime(timeLeft, battleStarted, realOvertimeWas);

    public void UpdateEnergy(int energy) => EnergyCounter.text = StringUtils.TextForm(energy);

    public void OnClose() => InvokeUIAction(CloseEvent);
}
