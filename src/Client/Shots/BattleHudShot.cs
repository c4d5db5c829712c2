/*
 * Puts four forms of a running battle on the screen together, fed with made-up data. The
 * constructor of HudTool asks for each form with a callback of its own, so none of them relies on
 * another one being ready.
 */
using System.Numerics;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel;

/// <summary>What the interface of a battle tells beside the hand: who plays, a star on its way, an emoticon, a feat.</summary>
sealed class BattleHudShot : FormShot
{
    public override string Name => "battle-hud";

    protected override void Show() => new HudTool().SetupTool();

    sealed class HudTool : ToolBase
    {
        public HudTool() : base(null)
        {
            HasForm<UIFormPlayerInBattle>(plates =>
            {
                plates.RefreshOur(new() { display_name = "Marlow", squad = new() { name = "Wind Otters" } });
                plates.RefreshOpponent(new() { display_name = "Odalys", squad = new() { name = "Red Gannets" } });
            });
            HasForm<UIFormBattleStars>(stars =>
            {
                // The score is set directly to 1 to 0; the star that is seen on its way comes from
                // the next call, which names the red side and a point in the world.
                stars.SetStarsCountForce(1, 0);
                stars.SetOurStars([new(ActorSide.r, new Vector3(26, 0, 4))]);
            });
            // The goal passed last repeats the count and path of Goal2, so the message is about
            // the step at 15 and not the one at 5.
            HasForm<UIFormBattleAcheivements>(feats => feats.ShowBattleAcheivementMessage(
                new() { ActorCode = 50009, Goal1 = new() { GoalCount = 5 }, Goal2 = new() { GoalCount = 15, path = GoalPaths.g2 } }, new() { GoalCount = 15, path = GoalPaths.g2 }));
            HasForm<UIFormEmoticons>(emoticons => emoticons.EmoticonsPopupClicked());
        }
    }
}
