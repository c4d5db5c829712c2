using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>In a long chat, buttons lead to the Askings that the player could answer.</summary>
public sealed class LostRequestsTests : FormTest
{
    [Fact]
    public void Buttons_count_the_Askings_out_of_sight_and_lead_to_the_nearest()
    {
        new SquadChatShot().Build();
        Settle();
        var chat = Scene.First<UISquadControlContentWidget>()!;
        var lines = Enumerable.Range(0, 60).Select(i => new SyncData.ChatMessage
        {
            id = i,
            // Marlow is the player himself, who can't send to that one.
            sender_name = i == 41 ? "Marlow" : "Ferry Ann",
            sender_uid = i == 41 ? "Marlow" : "Ferry Ann",
            message = "Ahoy",
            type = i is 3 or 40 or 41 or 59 ? ChatMessageMode.DonateMessage : ChatMessageMode.Message,
        }).ToList();
        chat.UpdateChatScrollList(lines, dontCheckSpinner: true, canShareContentWithOthers: true);
        chat.ChatScrollList.JumpTo(59);
        Settle();
        var pointer = chat.LostRequestsPointer;
        Assert.False(pointer.UpButton.Object.Active);
        chat.UnlockLostRequestPointerAndStart();
        Assert.Equal(("2", true, false), (pointer.UpButton.Text, pointer.UpButton.Object.Active, pointer.DownButton.Object.Active));

        // The wheel hides them, also at the end, where the list can't follow it.
        chat.ChatScrollList.scrollRect.OnScroll(new(0, -1));
        Assert.False(pointer.UpButton.Object.Active);
        Frames(60, 1 / 60.0);
        Click(pointer.UpButton.Object);
        Frames(300, 1 / 60.0);
        Assert.NotNull(chat.RowOf(lines[40]));
        Assert.Equal("1", pointer.UpButton.Text);

        // Nobody is led to a card that he could not send.
        var card = RulesContext.Client.Onlines.GetOnline("Ferry Ann")!.GetRequestedCardCode();
        LibModel.Instance.Set(GlobalConstants.WorldSections.VorrakTechs, $"{card}", "count", 0);
        LibModel.Instance.Commit(clear: true, saveChangesToApply: false);
        chat.ChatScrollList.scrollRect.OnScroll(new(0, -1));
        Frames(60, 1 / 60.0);
        Assert.False(pointer.UpButton.Object.Active || pointer.DownButton.Object.Active);
    }
}
