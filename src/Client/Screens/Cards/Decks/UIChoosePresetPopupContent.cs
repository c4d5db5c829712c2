namespace Vorrak;

/// <summary>Asks over which deck another one is copied, or whether the squad is to see it.</summary>
public sealed class UIChoosePresetPopupContent : UIUniversalPopupContent
{
    /// <summary>A button for each deck that there can be.</summary>
    public UISelectableItem[] Items = [];

    public UISelectableItem SendToSquadButton = null!;

    /// <summary>Tells the deck, counted from 0.</summary>
    public News<int> ItemChosenEvent { get; private set; } = new();

    public News SendToSquadClickedEvent { get; private set; } = new();

    /// <param name="currentPreset">The deck that is copied, counted from 0; it can't be chosen.</param>
    public void SetupButtons(int activePresetsCount, int currentPreset, bool showSendToSquadButton)
    {
        Clear();
        for (var i = 0; i < Items.Length; i++)
        {
            Items[i].Text = StringUtils.TextForm(i + 1);
            Items[i].ContentInteger = i;
            Items[i].SetActive(i < activePresetsCount);
            Items[i].interactable = i != currentPreset;
            Items[i].SetGrayScale(i == currentPreset);
        }
        SendToSquadButton.SetActive(showSendToSquadButton && Feature.CommunicationsAvailable && Feature.CanShareContentWithOthers);
        SendToSquadButton.SetGrayScale(!LibModel.Instance.Squad.IsInSquad);
        SendToSquadButton.Text = GlobalConstants.FormUniversalConstants.SendToSquadPreset;
    }

    public void PresetButtonClicked(UISelectableItem sender) => ItemChosenEvent.Tell(sender.ContentInteger);

    public void SendToSquadClicked() => SendToSquadClickedEvent.Tell();

    /// <summary>Forgets who asked.</summary>
    public void Clear() => (ItemChosenEvent, SendToSquadClickedEvent) = (new(), new());
}
