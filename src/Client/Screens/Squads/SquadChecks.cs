namespace Vantorel;

/// <summary>What squad members may ask of one another, for all screens from which they can.</summary>
public static class SquadChecks
{
    /// <summary>Whether the card cannot be asked for. The player reads why.</summary>
    public static bool FoundDonateRequestErrors(this ToolBase tool, CardItem card)
    {
        var (text, type) = Refusal(card);
        if (text != null)
            tool.ShowMessage(text, type);
        return text != null;
    }

    /// <summary>Tells when the player may write again: to a member, or to the whole squad when there is no name.</summary>
    public static void ShowCommanderCooldownMessage(this ToolBase tool, string player_name)
    {
        var at = player_name == ""
            ? LibModel.Instance.Ours.NextLetterToSquad
            : LibModel.Instance.Ours.NextLetterTo(player_name);
        var left = FormUtility.FormatSeconds(at - RulesContext.Client.ServerTimeSec, returnThree: false, shortTimeNames: true);
        tool.ShowMessage(L10N.Format(GlobalConstants.FormSquadsConstants.TapCooldownMessage, [left]));
    }

    static (string? Text, MessageDetailsType Type) Refusal(CardItem card)
    {
        if (card.State == CardItemWidgetState.EmptyGrayscaled)
            return (GlobalConstants.FormSquadsConstants.SlotIsEmptyCardRequestError, default);
        if (card.LevelMaxed)
            return (GlobalConstants.ActionsErrorsCodes.GetLocalizedValue("tech is already maxed"), default);
        if (PresetManager.Instance.GetCardsLeftToMax(card.Code) < 1)
            return (GlobalConstants.FormSquadsConstants.CardReachedMaxCount, MessageDetailsType.Critical);
        return card.Rarity switch
        {
            RarityType.Epic when !SquadChatHelper.CanRequestEpicCards() =>
                (GlobalConstants.ActionsErrorsCodes.GetLocalizedValue("epic card can be requested only on sunday"), default),
            RarityType.Legendary => (GlobalConstants.FormSquadsConstants.LegendaryCardRequestError, default),
            _ => default,
        };
    }
}
