namespace Vorrak;

/// <summary>Lets the rules look for offers that are due, and tells the lobby when one that runs has ended.</summary>
sealed class OfferChecks(Action ended)
{
    readonly List<int> awaited = [];

    static RulesContext Rules => RulesContext.Client;

    /// <returns>Whether there is an offer that the player has not been told about. From now on the player has been.</returns>
    public bool Check()
    {
        Stop();
        new SpecialOfferTestAction(Rules, test_id: 0, test_offer: false, offerType: 0).Enqueue();
        MapView.SendActions(true);
        Await();
        var hasNew = SpecialOffersHelper.HasNewSpecialOffers();
        SpecialOffersHelper.SaveSpecialOffers();
        return hasNew;
    }

    public void Await()
    {
        foreach (var (place, code) in SpecialOffersHelper.AvailableSpecialOffers() ?? [])
            if (Rules.Config.GetVorrakRedminItem($"{code}") != null)
            {
                awaited.Add(code);
                Rules.Timers.Register(code, Rules.Model.Ours.Offer($"{(int)place}").Till, ended, TimerDataType.shop);
            }
    }

    public void Stop()
    {
        awaited.ForEach(code => Rules.Timers.Unregister(code, TimerDataType.shop));
        awaited.Clear();
    }
}
