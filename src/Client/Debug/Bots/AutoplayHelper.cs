using Vantorel.Engine;

namespace Vorrak;

/// <summary>Plays the lobby for a tester who has switched autoplay on: opens crates, takes a bot's deck, raises its cards and looks for an opponent.</summary>
public static class AutoplayHelper
{
    const int Preset = 1, DeckSize = 8;

    static readonly string[] Winches = ["1st", "2nd", "3rd", "4th", "free", "stars"];

    static Job? job;

    /// <summary>How the bot that plays for the player judges the deck that was taken; null before there is one.</summary>
    public static Dictionary<int, CardAiData>? CardAiTable { get; private set; }

    static RulesContext Rules => RulesContext.Client;

    public static void Run()
    {
        if (!DebugTool.AUTOPLAY)
            return;
        Stop();
        job = Job.make(Steps());
    }

    /// <summary>Lets a script outside of the game see that a battle has begun.</summary>
    public static void TouchBattleStartedFile()
    {
        var file = Path.Combine(Device.DataFolder, "battle_started");
        wzLog.Info(nameof(AutoplayHelper), $"Touching file: {file}");
        File.WriteAllBytes(file, []);
    }

    public static void Stop() => JobHelper.kill_job(job);

    public static void OpenPacks()
    {
        foreach (var winch in Winches)
            ExecuteClickOnHarvester(winch);
    }

    public static void ExecuteClickOnHarvester(string packId)
    {
        if (new VorrakClickOnHarvesterPackAction(Rules, packId).ExecuteAction(showMessage: false))
            MapView.SendActions(true);
    }

    /// <summary>Any of those decks of which the player lacks the fewest cards.</summary>
    public static BotCardsDecks.BotDeck GetBestBotDeck()
    {
        var best = BotCardsDecks.GetAllDecks().GroupBy(one => one.deck.Count(card => !Rules.Cards.CardIsFound(card.card))).MinBy(decks => decks.Key)!;
        var picked = Chance.Range(0, best.Count());
        wzLog.Info("GetBestBotDeckIndex", $"Got {best.Count()} decks with missing {best.Key}, we will pick {picked} ");
        return best.ElementAt(picked);
    }

    public static void CreateDeckAndActivate()
    {
        var chosen = GetBestBotDeck();
        CardAiTable = CardAiTables.ForDeck(chosen.level, chosen.index);
        Do(Enumerable.Range(1, DeckSize).Select(place => new VorrakAddToDeckAction(Rules, Preset, $"{place}", 0)));
        Do(WithOwnCards(chosen).Select((code, i) => new VorrakAddToDeckAction(Rules, Preset, $"{i + 1}", code)));
        Do([new VorrakActivateDeckAction(Rules, Preset)]);
    }

    public static void UpgradeCardsForActiveDeck() =>
        Do(Rules.Presets.GetActiveDeckNew().Values.Select(code => new VorrakUpgradeTechAction(Rules, code)));

    static IEnumerator<Wait?> Steps()
    {
        foreach (var step in (Action[])[OpenPacks, CreateDeckAndActivate, UpgradeCardsForActiveDeck])
        {
            step();
            yield return null;
        }
        // Without a name the server knows no player in the battle, only somebody who watches it. With one the game starts anew, and so do these steps.
        if (App.get.VorrakBuilderMapView?.ActiveTool?.OpenLoginCheck() == true)
            App.get.Scan(auto: true);
    }

    /// <summary>What the player lacks is replaced by any other cards of his. The bots' own deck stays as it is.</summary>
    static int[] WithOwnCards(BotCardsDecks.BotDeck chosen)
    {
        int[] codes = [.. chosen.deck.Select(card => card.card)];
        var spare = new Queue<int>(Rules.Presets.GetAllFoundCards().Select(card => card.Code).Except(codes).Shuffle());
        return [.. codes.Select(code => !Rules.Cards.CardIsFound(code) && spare.TryDequeue(out var other) ? other : code)];
    }

    // What the rules refuse is left out.
    static void Do(IEnumerable<ActionBase> actions)
    {
        foreach (var action in actions.ToArray())
            action.ExecuteAction(showMessage: false);
        MapView.SendActions(true);
    }
}
