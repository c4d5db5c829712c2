/*
 * Shows one letter in a row: its texts, its button, its way of writing times and one picture. Show
 * sets all of these anew, because the row is given other letters later, so every branch must also
 * undo what another may have left behind. Pictures that have to be fetched can arrive after Show
 * has returned, and their callbacks first ask whether the row still shows the letter they were
 * fetched for. Presses and times that run out are told through static events that carry the row.
 */
using Vantorel.Engine;
using InboxMessage = Vantorel.SyncData.InboxMessage;
using RewardType = Vantorel.UIRewardItem.RewardType;

namespace Vorrak;

/// <summary>A letter in the player's post: who writes, what, and a button for what can be done about it.</summary>
public sealed class UIInboxItemWidget : UIClaimRow<InboxMessage>, IRewardSource
{
    /// <summary>Begins the name of a picture that comes with the game.</summary>
    public const string ResourceUriPref = "r:";

    public WzText TitleTextSprite = null!, MessageTextSprite = null!;

    /// <summary>A picture of the game's, and one that was fetched.</summary>
    public Image AtlasImage = null!;
    public RawImage TexureImage = null!;
    public SceneObject BadgeGroup = null!;
    public UIBadgeWidget badgeWidget = null!;
    public UISelectableItem InboxButton = null!;
    public string RedButtonSpriteId = "", GreenButtonSpriteId = "", BlueButtonSpriteId = "", DefaultIcon = "";
    public Animator HideController = null!;

    /// <summary>All that can be seen of the row.</summary>
    public SceneObject Root = null!;

    /// <summary>
    /// Shared by the rows, so a listener learns from the argument which of them was pressed.
    /// </summary>
    public static readonly UIAction<UIInboxItemWidget> OnOptionalButtonClickedEvent = new();

    /// <summary>A time that the letter speaks of has passed.</summary>
    public static readonly UIAction<UIInboxItemWidget> OnTimeBecameInThePastEvent = new();

    /// <summary>What flies out of the letter.</summary>
    public int Glints { get; set; }

    // Called by the button
    public void OptionalButtonClicked() => InvokeUIAction(OnOptionalButtonClickedEvent, this);

    /// <summary>
    /// Only redmin has a count here. Other kinds get 0, with the button's rectangle all the same.
    /// </summary>
    public (int Count, UIRect From) RewardOf(RewardType kind) => (kind == RewardType.redmin ? Glints : 0, InboxButton.Object.Get<UIRect>()!);

    protected override Animator Mover => HideController;

    protected override void Show(InboxMessage letter)
    {
        ShowAtRest();
        SetupButton(letter);
        ControlTimeFormat(letter);
        var isByPlayers = letter.type == InboxMessage.Type.MessageFromSquad;
        // Set for every letter and not just for those of players, or a row that showed a squad's
        // message would keep the setting for the next letter.
        TitleTextSprite.Plain = MessageTextSprite.Plain = isByPlayers;
        // What players write is shown as they wrote it, even if it is the key of a text.
        (TitleTextSprite.text, MessageTextSprite.text) = isByPlayers
            ? (letter.title, InputProxy.FilterFromStringUtf32CharsAndControlChars(letter.text))
            : (Read(letter.title, letter.title_params), Read(letter.text, letter.text_params));
        TitleTextSprite.Object.Active = letter.title != "";
        MessageTextSprite.Object.Active = letter.text != "";
        ShowPicture(letter);
    }

    protected override void OnCreated()
    {
        foreach (var text in (ReadOnlySpan<WzText>)[TitleTextSprite, MessageTextSprite])
            text.TimeBecameInThePast.Subscribe(_ => InvokeUIAction(OnTimeBecameInThePastEvent, this));
    }

    /// <summary>
    /// With parameters the looked-up text is a pattern that they fill: "inbox_subscribtion_text"
    /// with "10" and "6" goes through GetPluralized. Without them an empty text stays empty and
    /// isn't looked up.
    /// </summary>
    static string Read(string text, List<string>? parameters) => parameters is { Count: > 0 }
        ? L10N.GetPluralized(L10N.GetLocalizedOrInputValue(text), [.. parameters])
        : text == "" ? "" : L10N.GetLocalizedOrInputValue(text);

    void SetupButton(InboxMessage letter)
    {
        InboxButton.SetActive(letter.show_button);
        InboxButton.Text = L10N.GetLocalizedOrInputValue(letter.button_text);
        // Any colour but red and blue gives the green button, so an unknown value still has a
        // sprite.
        InboxButton.SetSpriteToTargetGraphics(letter.button_color switch
        {
            ColorsValues.Red => RedButtonSpriteId,
            ColorsValues.Blue => BlueButtonSpriteId,
            _ => GreenButtonSpriteId,
        });
    }

    void ControlTimeFormat(InboxMessage letter)
    {
        // The letter's own strings win if both flags are set. The last branch is needed as well:
        // it takes back what an earlier letter set on this row.
        if (letter.alternative_timer_strings)
            MessageTextSprite.SetTimeStrings(L10N.GetLocalizedOrInputValue(letter.time_in_future_string),
                L10N.GetLocalizedOrInputValue(letter.time_in_past_string));
        else if (letter.empty_timer_strings)
            MessageTextSprite.SetEmptyTimeFormatStrings();
        else
            MessageTextSprite.ResetTimeFormatStrings();
        MessageTextSprite.TimeFormat = letter.time_without_sec ? TimeFormatType.DHMSFirstTwoValuesNoZeros
            : TimeFormatType.DHMSFirstTwoValuesNoZerosIncludeSeconds;
    }

    void ShowPicture(InboxMessage letter)
    {
        // A squad's message has a badge even if squad_badge is null, and SetupBadge then finds
        // one. A default message has a badge only if it brings one.
        var hasBadge = letter.type == InboxMessage.Type.MessageFromSquad || letter is { type: InboxMessage.Type.DefaultMessage, squad_badge: not null };
        BadgeGroup.Active = hasBadge;
        // Both go dark first, and each way below lights the one it needs. A fetched picture is lit
        // only on arrival, so the place is empty until then.
        AtlasImage.Object.Active = TexureImage.Object.Active = false;
        // The first case that fits wins: a badge hides any image_id, and an invitation without a
        // sender's name falls through to its image_id. With the prefix only the last piece counts,
        // so "r:icons/ruby" becomes "ruby"; without it the name is used whole.
        if (hasBadge)
            SetupBadge(letter);
        else if (letter.type == InboxMessage.Type.InviteToSquadMessage && !string.IsNullOrEmpty(letter.sender_name))
            ShowSender(letter, letter.sender_name);
        else if (letter.image_id.StartsWith("http://", StringComparison.Ordinal) || letter.image_id.StartsWith("https://", StringComparison.Ordinal))
            DownloadImage(letter);
        else
            SetupImage(letter.image_id.StartsWith(ResourceUriPref, StringComparison.Ordinal) ? letter.image_id.Split('/', ':')[^1] : letter.image_id);
    }

    // The own squad may have another badge by now.
    void SetupBadge(InboxMessage letter)
    {
        var ours = LibModel.Instance.Squad;
        // A squad_id of -1 names no squad. For the own squad, badge and league come from the model
        // and not from the letter; without that information the default badge and league 0 are
        // used. Other squads are always drawn with the colours of league 0.
        var isOurs = letter.type == InboxMessage.Type.MessageFromSquad && letter.squad_id != -1 && ours.IsInSquad && letter.squad_id == ours.squadId;
        var badge = isOurs ? ours.OurSquadBasicInfo?.badge : letter.squad_badge;
        badgeWidget.InitWithBadge(badge ?? SyncData.Badge.GetDefaultBage(RulesContext.Client.Config.Constants),
            LeagueHelper.GetShieldLeagueColors(isOurs ? ours.OurSquadBasicInfo?.GetLeagueLevel() ?? 0 : 0));
        badgeWidget.SetScale(RulesContext.Client.Config.Constants.badge_inbox_scale);
    }

    void SetupImage(string name)
    {
        AtlasImage.Object.Active = true;
        if (!FormUtility.SetImageFromAtlas(AtlasImage, name))
            FormUtility.SetImageFromAtlas(AtlasImage, DefaultIcon);
    }

    /// <summary>Friends look as their network shows them.</summary>
    void ShowSender(InboxMessage letter, string sender)
    {
        var size = TexureImage.Rect.Size;
        SocialAPI_FriendPictureLoader.get.UpdateFriendPic(sender, (int)size.X, (int)size.Y, (texture, _) =>
        {
            // The answer may come when the row is gone or has another letter, whose picture must
            // not be overwritten. If there is no texture for the friend, the atlas picture takes
            // its place.
            if (!StillShows(letter))
                return;
            if (texture != null)
                ShowTexture(texture);
            else
                SetupImage("");
        });
    }

    void DownloadImage(InboxMessage letter)
    {
        var size = TexureImage.Rect.Size;
        TextureDownloadManager.get.Load(letter.image_id, (int)size.X, (int)size.Y, addToPool: true, (texture, _) =>
        {
            // Unlike with a friend's picture, nothing takes the place of a failed download: both
            // images stay dark.
            if (texture != null && StillShows(letter))
                ShowTexture(texture);
        });
    }

    // Rows show one letter after the other.
    bool StillShows(InboxMessage letter) => this.Alive() && Data == letter;

    void ShowTexture(Texture texture)
    {
        TexureImage.Texture = texture;
        TexureImage.Object.Active = true;
    }
}
