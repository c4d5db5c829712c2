namespace Vorrak;

/// <summary>Offers the way back to the newest message when the player has scrolled away from it in a chat.</summary>
public sealed class UIScrollUpDownController : ScrollPointer
{
    // What lies further away is jumped over.
    const int MostRowsToPass = 20;

    protected override bool IsSwitchedOff => RulesContext.Client.Config.Constants.show_chat_scroll_up_down_buttons == 0;

    /// <summary>Shows the button if the last row is out of sight.</summary>
    [Given] public void CheckUpDownInvisibleScrollToItems() => CheckInvisibleRequests();

    // Nobody wants to go to the oldest message.
    protected override (int Up, int Down) Find(ScrollData data) =>
        (-1, ScrollToControll.GetVisibleWidgets().Exists(row => row.ScrollItemData == data[^1]) ? -1 : data.Count - 1);

    protected override void GoTo(int index) => ScrollToControll.ScrollTo(index, MostRowsToPass);

    protected override void OnEnabled() =>
        (UpButton.Text, DownButton.Text) = (GlobalConstants.DialogStrings.ScrollUpText, GlobalConstants.DialogStrings.ScrollDownText);
}
