/*
 * Follows the letter about the hamper from the inbox to the shop, buys the hamper there and checks
 * that its 100 Glints have come and the letter has gone. Row and Hamper look the widgets up afresh
 * on each call, giving null until they exist, so they can be waited for.
 */
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>The Welcome Hamper, for somebody who has the level for it.</summary>
public sealed class HamperTests : StartedGameTest
{
    protected override ServerSettings Settle(ServerSettings usual) => base.Settle(usual) with { StartingWorld = "practised" };

    [Fact]
    public void Its_letter_leads_to_it_and_goes_with_it()
    {
        StartGame();
        ChooseName();
        var glints = Rules.Model.VorrakRedmin;
        App.get.VorrakBuilderMapView!.ActiveTool!.RemoveChildTool();
        ((MainVorrakBuilderTool)App.get.VorrakBuilderMapView.ActiveTool).Doors.LettersClickHandler();
        // The row alone is not enough: the window must have come to rest before the click.
        Await(() => Row() != null && Scene.First<UIFormUniversal>()!.IsIdleState(), 0.05);
        Click(Row()!.InboxButton.Object);
        Await(() => Hamper() != null && Scene.First<UIFormUniversal>()!.IsIdleState(), 0.05);
        Frames(10, 0.05);

        Hamper()!.OnWidgetClick();
        // The store thinks for a while; then the crate in it opens.
        Await(() => Crate is { Act: CrateAct.Opening }, 0.05);
        Assert.Equal(glints + 100, Rules.Model.VorrakRedmin);
        Frames(2);
        Assert.DoesNotContain(Rules.Model.Inbox.InboxActions, IsOfHamper);
        Network.End();

        static bool IsOfHamper(SyncData.InboxMessage letter) => letter.questId == $"{InboxOffers.SPECIAL_ROZURAV_QUEST_ID}";

        static UIInboxItemWidget? Row() => Scene.First<UIInboxContentWidget>()?.InboxMessagesScrollList.GetAllScrollWidgets()
            .Cast<UIInboxItemWidget>().FirstOrDefault(row => IsOfHamper(row.Data!));

        // The hamper is told from other special offers by having more than two things in it.
        static UISpecialOffersWidget? Hamper() => Scene.First<UIDeckShopWidget>()?.specialOffersLayout.Rows.Cast<UISpecialOffersWidget>()
            .FirstOrDefault(row => row.Data!.offer_items.Count > 2);
    }
}
