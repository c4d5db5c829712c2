/*
 * Checks the friendly modes that the chat's menu offers and the search for a card that keeps a
 * deck from being copied. The flags for available cards stand in the order of the deck: "101"
 * yields card 2, "11" has no flag for the third card and yields 3, and "111" yields -1 for a
 * complete deck.
 */
using Vorrak;

namespace Vantorel.Tests;

/// <summary>What can be done with the chat's menu and lines.</summary>
public sealed class ChatActionTests
{
    [Fact]
    public void The_menu_offers_Even_keel_at_once_and_all_rules_in_a_list()
    {
        var menu = SquadMenuModes();
        Assert.Equal(["fsqc_friendly", "fsqc_other_rules"], menu.Keys);
        Assert.Equal("even_mode", menu.Map("fsqc_friendly")!["mode"]);
        var modes = FriendlyModes.GetFriendlyModes(menu.Map("fsqc_other_rules"))!;
        Assert.Equal(["normal_mode", "even_mode", "spilt_oil_mode"], modes.Select(mode => mode.Parameters["mode"]));
        // What is no mode is left out.
        Assert.Single(FriendlyModes.GetFriendlyModes(new() { ["modes"] = new JsonMap { ["one"] = new JsonMap { ["desc"] = "D" }, ["two"] = 2 } })!);
        // When "modes" is no map the answer is null, not an empty list.
        Assert.Null(FriendlyModes.GetFriendlyModes(new() { ["modes"] = 3 }));
    }

    /// <summary>The card that keeps somebody from copying a deck.</summary>
    [Theory]
    [InlineData("101", 2)]
    [InlineData("111", -1)]
    [InlineData("11", 3)]
    public void A_deck_is_copied_only_with_all_its_cards(string available, int expected) =>
        Assert.Equal(expected, ChatMessageActions.GetFirstUnavailableCardCode(new Dictionary<string, int> { ["c1"] = 1, ["c2"] = 2, ["c3"] = 3 },
            [.. available.Select(one => one == '1')]));

    /// <summary>
    /// Runs the rules' own Lua function on content read afresh, so a changed mode there shows up in
    /// the test.
    /// </summary>
    static JsonMap SquadMenuModes() =>
        new RulesContext(ContentParts.Read().ToConfig(), isServer: false).Lua.CallLuaFunctionFillResult(SquadChatHelper.SQUAD_FRIEDLY_MODES_FUNC);
}
