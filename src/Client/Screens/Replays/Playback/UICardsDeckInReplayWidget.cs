using Vantorel.Engine;

namespace Vantorel;

/// <summary>One side's hand in a replay: four cards and the one that comes next. A card that is about to be played rises.</summary>
public sealed class UICardsDeckInReplayWidget : UIBase
{
    public UIReplayCardWidget cardNext = null!;

    /// <summary>The four that can be played.</summary>
    public List<UIReplayCardWidget> cards = [];

    CardDeployManager? manager;
    VorrakMapView? view;
    int cardToDeploy;

    public void Refresh(CardDeployManager manager, VorrakMapView view)
    {
        (this.manager, this.view, cardToDeploy) = (manager, view, 0);
        var (deck, isEnemy) = (manager.DeckMgr, manager.Side == view.GetOpponentSide());
        CardData[] hand = [deck.Card1, deck.Card2, deck.Card3, deck.Card4];
        for (var i = 0; i < cards.Count; i++)
            cards[i].Refresh(hand[i], manager, isEnemy);
        cardNext.Refresh(deck.CardNext, manager, isEnemy);
    }

    protected override void OnFrame()
    {
        if (manager == null || view.OrNull() is not { } battle)
            return;
        var next = battle.GetNextCardReadyToDeploy(manager.Side);
        if (next != cardToDeploy)
            Raise(next);
        var energy = manager.EnergyMgr.ExpectedEnergy(battle.AIInst, battle.GetTickProgress());
        foreach (var card in cards)
            card.SetCooldown(energy);
    }

    void Raise(int code)
    {
        if (cards.Find(card => card.Object.Name == StringUtils.TextForm(code)) is not { } chosen)
            return;
        chosen.Select();
        cardToDeploy = code;
    }
}
