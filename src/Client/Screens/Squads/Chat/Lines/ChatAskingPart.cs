using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// A member asks for a card: which one, how far the jar is filled, and a button to send one. How far it is stands in the asker's online state.
/// </summary>
public sealed class ChatAskingPart : ChatPart
{
    /// <summary>How much of the jar its own outline hides: the first card must be seen in it.</summary>
    const float Foot = 0.1f;

    public UIChatSenderWidget Sender = null!;
    public UICardPicture Card = null!;
    public WzText INeedCardsSprite = null!, CardName = null!, DonateProgressTextSprite = null!, DonateMessageThankTextSprite = null!;
    public WzText YouHaveCounterSprite = null!;
    public SceneObject YouHave = null!;

    /// <summary>Fills from its foot.</summary>
    public Image ScaleSprite = null!;

    public UISelectableItem DonateButton = null!;

    /// <summary>Tells how much the player may send today.</summary>
    public UISelectableItem DonateInfoButton = null!;

    /// <summary>0 while the asker's state is not known.</summary>
    public int CardCode { get; private set; }

    public override void Show(ChatRow row)
    {
        var message = row.Message;
        Sender.ShowMember(message);
        var (isKnown, isOurs) = (Rules.Onlines.GetOnline(message.sender_name ?? "") != null, message.IsItOurs(Rules));
        CardCode = Rules.Onlines.GetOnline(message.sender_name)?.GetRequestedCardCode() ?? 0;
        Card.Object.Active = isKnown;
        Card.Show(CardCode);
        CardName.text = CardCode == 0 ? "" : L10N.GetCardName(StringUtils.TextForm(CardCode), "");
        ShowProgress(message, isKnown);
        ShowCopies(isKnown && !isOurs);
        var isThanked = !isOurs && !message.CanDonate(Rules) && message.DonatedAtLeastOne(Rules);
        DonateMessageThankTextSprite.Object.Active = isThanked;
        DonateInfoButton.SetActive(!isOurs);
        DonateButton.SetActive(isKnown && (!isOurs || DebugTool.DONATE_TO_SELF));
        DonateButton.SetGrayScale(!(message.CanDonate(Rules) && CardCode != 0 && PresetManager.Instance.GetCardItem(CardCode).CanBeDonated
            && row.ShareContentAvailable));
    }

    void ShowProgress(SyncData.ChatMessage message, bool isKnown)
    {
        var (donated, limit) = (message.limit_donated(Rules), message.limit(Rules));
        DonateProgressTextSprite.text = isKnown ? $"{donated}/{limit}" : GlobalConstants.DialogStrings.Loading;
        ScaleSprite.FillAmount = donated < 1 ? 0 : isKnown ? Foot + (1 - Foot) * donated / limit : 1;
    }

    void ShowCopies(bool isShown)
    {
        YouHave.Active = isShown;
        if (!isShown)
            return;
        var card = PresetManager.Instance.GetCardItem(CardCode);
        var level = SharedBattleTables.Cards.GetCardItem(CardCode, card.Level);
        YouHaveCounterSprite.text = $"{L10N.ToDigitNumber(card.CountWithDonate)}/"
            + (level is { LevelMaxed: false } ? L10N.ToDigitNumber(level.UpgradeMaterialCount) : GlobalConstants.FormCardInfoConstants.LevelMaxed);
    }
}
