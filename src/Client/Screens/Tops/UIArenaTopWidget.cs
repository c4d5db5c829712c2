/*
 * Fills one row of the players' list, or hides its content when the row is the gap; a spinner row
 * is left untouched.
 */
using Vantorel.Engine;

namespace Vorrak;

/// <summary>A player among the best.</summary>
public sealed class UIArenaTopWidget : UITopRow<TopPlayersItem>
{
    public SceneObject Container = null!;
    public SceneObject SquadGroup = null!;
    public WzText Level = null!;
    public WzText UpTextSpriteLeft = null!;
    public WzText DownTextSpriteLeft = null!;

    protected override void Show(TopPlayersItem data)
    {
        if (data.IsSpinner)
            return;
        // Set both ways, so that a row which showed the gap before shows its content again for a
        // player.
        Container.Active = !data.IsSeparator;
        if (data.IsSeparator)
            return;
        IsOwn = data.PlayerName == UserInfo.Instance.userName;
        UpTextSpriteLeft.text = data.GetDisplayUserName();
        var hasSquad = data.SquadId != 0;
        SquadGroup.Active = hasSquad;
        DownTextSpriteLeft.text = data.CorpName;
        // Without a squad the badge is null, but the league colours are still passed.
        Badge.InitWithBadge(hasSquad ? data.Badge : null, LeagueHelper.GetShieldLeagueColors(data.LeagueLevel));
        Level.text = L10N.ToDigitNumber(data.Level);
        CounterFameSprite.text = L10N.ToDigitNumber(data.Fame);
        ShowPlace(data.Rank, data.PositionChange);
    }
}
