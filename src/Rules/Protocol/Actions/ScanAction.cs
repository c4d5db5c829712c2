using Sections = Vantorel.GlobalConstants.WorldSections;

namespace Vantorel;

/// <summary>Looks for an opponent for the player's deck.</summary>
public class ScanAction : ActionBase
{
    /// <summary>The parameter of an invitation that names the command to answer it with.</summary>
    public const string CUSTOM_ACTION_NAME = "custom_action_name";

    public const string SPECTATOR_JOIN_ACTION_NAME = "spectator_join";
    public const string FRIENDLY_SCAN_ACTION_NAME = "friendly_scan";

    /// <summary>All commands after which the server leads the player into a battle.</summary>
    public static readonly string[] LeadToBattle = [Scan, Rescan, FRIENDLY_SCAN_ACTION_NAME, SPECTATOR_JOIN_ACTION_NAME];

    protected const string Rescan = "vorrak_rescan";
    const string Scan = "scan";

    public ScanAction(RulesContext rules) : this(rules, Scan) { }

    // Nobody is skipped, but the server wants to be told.
    protected ScanAction(RulesContext rules, string actionName) : base(rules, actionName, ("skip_opponents", null)) { }

    /// <summary>Adds what a battle needs to know of the player: the active deck with its levels, the player's level and arena.</summary>
    public static void AddDeckParams(ActionBase action)
    {
        var model = action.Rules.Model;
        var deck = $"{model.GetFromOurWorldNoDry("user", "stats", "active_deck_id")}";
        foreach (var position in Vorrak.DeckStructure.DeckCards)
            AddCard(action, deck, position, $"c{position}", $"l{position}");
        foreach (var position in Vorrak.DeckStructure.DeckHeroic)
            AddCard(action, deck, position, position, $"{position}l");
        action.AddParameter("player_lvl", Math.Max(1, model.GetFromOurWorldNoDry("user", "stats", "level")));
        action.AddParameter("arena", Math.Max(1, model.OurCurrentArena));
        action.AddParameter("ai_version", PlayerBattleData.NewestRules);
    }

    // An empty position counts as card 0 at level 0.
    static void AddCard(ActionBase action, string deck, string position, string cardPath, string levelPath)
    {
        var card = action.Rules.Model.Get(Sections.VorrakDecks, deck, position);
        action.AddParameter(cardPath, card);
        action.AddParameter(levelPath, action.Rules.Model.GetFromOurWorldNoDry(Sections.VorrakTechs, $"{card}", "level"));
    }
}

/// <summary>Looks again, less choosy than before.</summary>
public sealed class RescanAction(RulesContext rules) : ScanAction(rules, Rescan);

public sealed class FriendlyScanAction : ActionBase
{
    /// <param name="battleId">The battle to join; 0 for a new one.</param>
    public FriendlyScanAction(RulesContext rules, int battleId) : base(rules, ScanAction.FRIENDLY_SCAN_ACTION_NAME)
    {
        if (battleId > 0)
            AddParameter("battle_id", battleId);
    }
}

public sealed class VorrakLeaveScan(RulesContext rules) : ActionBase(rules, "vorrak_leave_scan");
