using Vantorel.Engine;

namespace Vantorel;

/// <summary>Who has said something in a chat, and how long ago. A rank shows in the colour of the name, and stands beside it.</summary>
public sealed class UIChatSenderWidget : UIBase
{
    public WzText PlayerLevel = null!, PlayerName = null!, PlayerRole = null!, Time = null!;

    // By rank; whoever has none is written as a Hand.
    public WzFontStyle CommanderNameFontStyle = null!, GeneralNameFontStyle = null!, MajorNameFontStyle = null!, SergeantNameFontStyle = null!;
    public WzFontStyle DefaultNameFontStyle = null!;

    /// <summary>Opens what can be done about whoever speaks, if there is anything.</summary>
    public SceneObject Menu = null!;

    /// <summary>Says that there is a menu, which points at it.</summary>
    public UIRect MenuMark = null!;

    public static readonly UIAction<UIChatSenderWidget> MenuClickEvent = new();

    static RulesContext Rules => RulesContext.Client;

    /// <summary>The line that stands below.</summary>
    public SyncData.ChatMessage? Message { get; private set; }

    // Called by the menu's area
    public void OnMenuClick() => InvokeUIAction(MenuClickEvent, this);

    /// <summary>Somebody of the player's squad.</summary>
    public void ShowMember(SyncData.ChatMessage message)
    {
        var role = (SquadMemberRole)message.sender_squad_role;
        Show(message, L10N.GetLocalizedEnumTypeValueSquadMemberRole(role), StyleOf(role));
    }

    /// <summary>Anybody, with the name of their squad.</summary>
    public void ShowStranger(SyncData.ChatMessage message)
    {
        var squad = message.sender_squad_name ?? "";
        var isOurs = squad != "" && Rules.Model.Squad.OurSquadBasicInfo?.name == squad;
        Show(message, squad, isOurs ? SergeantNameFontStyle : DefaultNameFontStyle);
    }

    public WzFontStyle StyleOf(SquadMemberRole role) => role switch
    {
        SquadMemberRole.commander => CommanderNameFontStyle,
        SquadMemberRole.general => GeneralNameFontStyle,
        SquadMemberRole.major => MajorNameFontStyle,
        SquadMemberRole.sergeant => SergeantNameFontStyle,
        _ => DefaultNameFontStyle,
    };

    /// <summary>"2 h ago".</summary>
    public static string Age(SyncData.ChatMessage message)
    {
        var age = FormUtility.FormatSecondsTwoMaxNoZeros(Rules.ServerTimeSec - message.timestamp, fullName: false, includeSeconds: false);
        return age == "" ? GlobalConstants.FormSquadsConstants.JustNow : $"{age} {GlobalConstants.FormUtilityConstants.ago}";
    }

    void Show(SyncData.ChatMessage message, string role, WzFontStyle style)
    {
        Message = message;
        var isOurs = message.IsItOurs(Rules);
        Menu.Active = MenuMark.Object.Active = SpeakerMenu.IsFor(message);
        PlayerName.text = message.GetDisplayUserName(Rules) ?? "";
        PlayerName.WzFontStyle = style;
        // The player's own may have risen since.
        PlayerLevel.text = StringUtils.TextForm(isOurs ? Rules.User.level : message.sender_level);
        PlayerRole.text = role;
        PlayerRole.Object.Active = role != "";
        Time.text = Age(message);
    }
}
