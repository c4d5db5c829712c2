/*
 * Fills the interface of a running training battle with two invented players, a score of one star
 * each and a chosen card, ready for a picture. Begin sets up that common part and then calls Tell,
 * which subclasses replace to decide what else is on screen. The talk variant keeps the plates,
 * stars and card but only opens the emoticon list.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>All that the interface of a battle can tell, at once: squads, a chosen card, a star on its way, emoticons, a feat, a toast.</summary>
class BattleHudShot(string moment) : TrainingShot(moment)
{
    public BattleHudShot() : this("hud") { }

    protected override double Lead => 1;

    /// <summary>
    /// The base check comes first, so the emoticon form is looked up only once that has passed. The
    /// holder must also be empty, or older emoticons would mix with those shown here.
    /// </summary>
    protected override bool IsThere(VorrakMapView battle) =>
        base.IsThere(battle) && Scene.First<UIFormEmoticons>()!.ReceivedEmoticonHolder.Object.Children.Count == 0;

    protected override void Begin()
    {
        DebugTool.AUTOPLAY = false;
        var (plates, stars, hand) = (Scene.First<UIFormPlayerInBattle>()!, Scene.First<UIFormBattleStars>()!, Scene.First<UIFormDeployVorrak>()!);
        plates.RefreshOur(new()
        {
            display_name = "Marlow",
            fame = 4655,
            squad = new() { name = "Wind Otters", badge = new() { badge_packed = "AgAB9fDh" }, league_level = 3 }
        });
        plates.RefreshOpponent(new()
        {
            display_name = "Odalys",
            fame = 4812,
            squad = new() { name = "Red Gannets", badge = new() { badge_packed = "AQEO/81a" } }
        });
        stars.SetStarsCountForce(1, 1);
        // With expandTriggerCollider the next click on the field belongs to this card.
        hand.Select(hand.Card2, expandTriggerCollider: true);
        var emoticons = Scene.First<UIFormEmoticons>()!;
        emoticons.SendEmoticonsGroup.Active = true;
        Tell(emoticons, stars);
    }

    protected virtual void Tell(UIFormEmoticons emoticons, UIFormBattleStars stars)
    {
        stars.SetOurStars([new(ActorSide.r, new Vector3(26, 0, 4))]);
        emoticons.ShowEmoticon(Emotions.Grrr, "Odalys", 0, null, our: false);
        emoticons.ShowSpectatorEmoticon(Emotions.Lol, "Tamsin Roe", 1, null);
        emoticons.EmoticonsPopupClicked();
        // The list is opened before one of its items is clicked. Find must succeed here: without a
        // MsgWellPlayed item this throws.
        emoticons.EmoticonClicked(emoticons.EmoticonItems.Find(item => item.Emoticon == Emotions.MsgWellPlayed)!.Button);
        // The same object goes in twice, as Goal2 of the achievement and as the goal the message
        // is about.
        var second = new Goal { GoalCount = 15, path = GoalPaths.g2 };
        Scene.First<UIFormBattleAcheivements>()!.ShowBattleAcheivementMessage(new()
        {
            ActorCode = 50010,
            Goal1 = new() { GoalCount = 5 },
            Goal2 = second
        }, second);
        App.get.ShowMessage(GlobalConstants.DialogStrings.NotEnoughEnergy, MessageDetailsType.Critical);
    }
}

/// <summary>The player looks for something to say.</summary>
sealed class BattleTalkShot() : BattleHudShot("talk")
{
    protected override void Tell(UIFormEmoticons emoticons, UIFormBattleStars stars) => emoticons.EmoticonsPopupClicked();
}
