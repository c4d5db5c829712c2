/*
 * Plays one exchange of cards from both sides: the player asks and the harbour folk send, then one
 * of them asks and the player sends. A name and a squad come first, because the asking happens in
 * the squad's chat. Each step waits until the one before it shows in the rules' state or in the
 * scene, so the order of the waits matters.
 */
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>Somebody who plays alone asks the harbour folk for a card and sends them one, in the whole game.</summary>
public sealed class AskingTests : StartedGameTest
{
    /// <summary>
    /// Game seconds per frame, so Frames(50, Frame) lets half a second pass.
    /// </summary>
    const double Frame = 0.01;

    static UISquadControlContentWidget Chat => Scene.First<UISquadControlContentWidget>()!;

    [Fact]
    public void A_lonely_Captain_asks_gets_cards_and_sends_one()
    {
        using var server = StartGameOn(folder => new(folder) { StartingWorld = "practised" });
        ChooseName();
        JoinKettles();
        MainVorrakBuilderTool.TryGetMainVorrakBuilderTool()!.Doors.SquadClickHandler();
        Await(() => Scene.First<UISquadControlContentWidget>()?.BasicInfo.Active == true, Frame);
        Frames(50, Frame);
        Click(Chat.DonateRequestButton.Object);
        Await(() => Scene.First<UIChooseCardInPresetWidget>() != null, Frame);
        Frames(50, Frame);
        var choice = Scene.First<UIChooseCardInPresetWidget>()!.DeckCardsItems.First(item => item.Data is { Rarity: RarityType.Common });
        // Read before the click, since the arrival of cards is recognised only by a count above
        // this one.
        var (card, before) = (choice.Data!.Code, Count(choice.Data.Code));
        Click(choice.ItemButton!.Object);
        Await(() => Rules.Onlines.GetOnline(Rules.User.userName)!.GetTotalLimit() > 0, Frame);
        DonateInfoPlayersTool.SaveOnlineDonateInfo();
        Await(() => Count(card) > before, Frame);
        Assert.Contains(DonateInfoPlayersTool.GetUsersDonatedInfoData()!.Keys, sender => sender.EndsWith("(bot)", StringComparison.Ordinal));
        Assert.NotEqual("", Chat.DonateRequestTimer.text);
        // One open request blocks the next; showError: false asks without putting a message on the
        // screen.
        Assert.False(DonateData.CheckSquadRequestAvailability(showError: false));

        // Somebody of the folk wants a card, too.
        Await(() => FindAsking() != null, Frame);
        var (row, brass) = (FindAsking()!, Rules.Model.VorrakMinerals);
        Click(row.DonateButton.Object);
        Await(() => Rules.Model.VorrakMinerals > brass, Frame);
        var asker = row.Object.GetAbove<UIChatMessageWidget>()!.ChatMessage!.sender_name;
        Assert.Equal(1, Rules.Onlines.GetOnline(asker)!.GetUserUnitsToDonated(Rules.User.userName));
    }

    static int Count(int card) => Rules.Cards.GetCardsCountFromOurWorld(card);

    /// <summary>
    /// Rows without an asking part give null, which OfType drops. The test for code 0 must stay
    /// before GetCardItem, which would otherwise be asked for a card that is not there.
    /// </summary>
    static ChatAskingPart? FindAsking() =>
        Chat.ChatScrollList.GetAllScrollWidgets().Select(row => row.Object.GetBelow<ChatAskingPart>()).OfType<ChatAskingPart>()
            .FirstOrDefault(part => part.DonateButton.Object.ActiveInTree && part.CardCode != 0
                && PresetManager.Instance.GetCardItem(part.CardCode).CanBeDonated);

    static void JoinKettles()
    {
        // The search is only queued here, so the results must be awaited before the first one can
        // be joined.
        new SquadsSearchAction(Rules, "kettles").Enqueue();
        Await(() => Rules.Model.Squad.SquadSearchResults is { Length: > 0 }, Frame);
        SquadDataLoaderHelper.get.JoinSquad(Rules.Model.Squad.SquadSearchResults![0].id);
        Await(() => Rules.Model.Squad.IsInSquad && SquadChatHelper.SquadChatIsAvailable, Frame);
    }
}
