namespace Vorrak;

/// <summary>Lets a battle count the feats of the player's crews. Only those against strangers do: not bots on this machine, friends or replays.</summary>
static class BattleFeats
{
    public static void Begin(VorrakMapView view)
    {
        var battle = view.BattleProcessorInst;
        if (view.Kind.IsOffline || view.ReplayCamera || battle.IsFriendlyBattle())
            return;
        var feats = SharedBattleAchievements;
        var offers = feats.FillGetEpicOfferCards(battle.BattleOptions.Of(view.GetOpponentSide()));
        battle.Goals = new(battle.AIInst, battle.BackupManager, view.GetOurSide(), feats.Achievements, offers);
    }

    /// <summary>Screens know at once what the battle has reached.</summary>
    public static void End(BattleProcessor battle)
    {
        if (battle.Goals is { } goals)
            SharedBattleAchievements.TakeOver(goals);
    }
}
