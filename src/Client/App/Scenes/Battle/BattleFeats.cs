namespace Vorrak;

/// <summary>Lets a battle count the feats of the player's crews. Only those against strangers do: not bots on this machine, friends or replays.</summary>
static class BattleFeats
{
    public static void Begin(VorrakMapView view)
    {
        var battle = view.BattleProcessorInst;
        if (VorrakMapView.OfflineMode || view.ReplayCamera || battle.IsFriendlyBattle())
            return;
        var opponent = battle.BattleOptions.Of(view.GetOpponentSide());
        battle.Goals = new(battle.AIInst, battle.BackupManager, view.GetOurSide(), new BattleAchievementsHelper(RulesContext.Client, SharedBattleTables.Actors).Achievements, CardsToOffer(opponent));
    }

    /// <summary>The opponent's epic cards that the player lacks, by their actors: whoever beats one may be offered it.</summary>
    static Dictionary<int, int> CardsToOffer(in PlayerBattleData opponent)
    {
        var (rules, offers) = (RulesContext.Client, new Dictionary<int, int>());
        if (!rules.Model.CanBeOfferedEpicCard())
            return offers;
        foreach (var held in opponent.GetDeck())
            if (SharedBattleTables.Cards.GetCardItem(held.Code, 1) is { Rarity: RarityType.Epic, ActorCode: not 0 } card
                && !rules.Cards.CardIsFound(held.Code) && rules.Model.GetFromOurWorldNoDry("special_offers", $"{held.Code}", "code") < 1)
                offers.TryAdd(card.ActorCode, held.Code);
        return offers;
    }
}
