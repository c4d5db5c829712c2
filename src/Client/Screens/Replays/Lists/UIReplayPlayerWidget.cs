using Vantorel.Engine;

namespace Vantorel;

/// <summary>One of the two players in a row about a replay, with the deck and the Captain of that evening.</summary>
public sealed class UIReplayPlayerWidget : UIBase
{
    public WzText PlayerName = null!, SquadName = null!, Fame = null!;
    public UIBadgeWidget Badge = null!;
    public Image NoSquadIcon = null!;
    public List<UIDeckItemWidget> Cards = [];
    public UIHeroIconWidget Hero = null!;

    /// <summary>What it has brought or cost, or the place among the best; only where the row has room for it.</summary>
    public WzText? Note;

    /// <summary>Whether that is known.</summary>
    public SceneObject? NoteGroup;

    /// <summary>The player's cards and Captain wear red.</summary>
    public bool IsEnemy;

    /// <summary>Where a menu about the player opens.</summary>
    public UIRect Popup = null!;

    /// <param name="record">What the row shows: it may be another one when the Captain's picture comes.</param>
    public void Show(in PlayerBattleData player, bool showLevels, object record)
    {
        PlayerName.text = player.GetDisplayUserName() ?? "";
        SquadName.text = player.squad?.name ?? GlobalConstants.BattleLogConstants.NoSquad;
        Fame.text = L10N.ToDigitNumber(player.fame);
        Badge.InitWithSquad(player.squad);
        NoSquadIcon.Object.Active = Badge.Badge == null;
        Show(0, player.c1, player.l1);
        Show(1, player.c2, player.l2);
        Show(2, player.c3, player.l3);
        Show(3, player.c4, player.l4);
        Show(4, player.c5, player.l5);
        Show(5, player.c6, player.l6);
        Show(6, player.c7, player.l7);
        Show(7, player.c8, player.l8);

        int[] captain = [player.t, player.la, player.ra];
        Hero.IsEnemy = IsEnemy;
        Hero.Object.Active = TexturePoolData.HeroCardsCodesIsValid(captain);
        if (Hero.Object.Active)
            Hero.Refresh(captain, record, (picture, accept) => accept(picture.CheckSenderObject(record)));

        void Show(int place, int code, int level) =>
            Cards[place].RefreshBase(new DeckItem { card_code = code, level = level, showLevel = showLevels, isEnemy = IsEnemy });
    }

    public void ShowNote(string text)
    {
        Note?.text = text;
        NoteGroup?.Active = text != "";
    }
}
