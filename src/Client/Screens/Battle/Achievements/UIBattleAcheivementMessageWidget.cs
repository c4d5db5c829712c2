using Vantorel.Engine;

namespace Vorrak;

/// <summary>The message about a feat: who did it, to whom, how often, and which of its steps that was.</summary>
[Awaits(nameof(HidingComplete))]
public sealed class UIBattleAcheivementMessageWidget : UIBase
{
    static readonly int ShowTrigger = Animator.Id("Show");

    Action? completed;

    public WzText CounterText = null!;
    public Image card = null!, target_card = null!;

    /// <summary>One for each step that there is, and over it one for each that is done.</summary>
    public List<SceneObject> dark_stars = [], light_stars = [];

    /// <summary>Whom it had to bring down; an offer shows its own sign there.</summary>
    public SceneObject StartLayout = null!, EpicHarvesterIcon = null!;
    public Animator animator = null!;

    public void Animate(in BattleAchievement feat, in Goal goal, Action complete)
    {
        Object.Active = true;
        completed = complete;
        Refresh(feat, goal);
        animator.Fire(ShowTrigger);
    }

    /// <summary>Called by the clip when the message has gone.</summary>
    public void HidingComplete()
    {
        var callback = completed;
        completed = null;
        if (callback == null)
            return;
        Object.Active = false;
        callback();
    }

    public SceneObject GetCardTransform() => card.Object;

    /// <summary>The picture of the card that brings an actor.</summary>
    public static string IconOf(int actorCode) => StringUtils.TextForm(SharedBattleTables.Actors.GetActorConfig(actorCode, 1)?.CardIconCode ?? 0);

    void Refresh(in BattleAchievement feat, in Goal goal)
    {
        var isOffer = feat.GetEpicCode > 0;
        EpicHarvesterIcon.Active = isOffer;
        StartLayout.Active = !isOffer;
        Show(card, IconOf(feat.ActorCode));
        Show(target_card, feat.TargetCode != 0 ? IconOf(feat.TargetCode) : feat.TargetOnlyBuildings ? "any_building" : "any_unit");
        var steps = feat.Goal3.GoalCount > 0 ? 3 : feat.Goal2.GoalCount > 0 ? 2 : 1;
        var (done, count) = goal.path switch
        {
            GoalPaths.g1 => (1, feat.Goal1.GoalCount),
            GoalPaths.g2 => (2, feat.Goal2.GoalCount),
            _ => (3, feat.Goal3.GoalCount),
        };
        CounterText.text = $"x{count}";
        for (var i = 0; i < dark_stars.Count; i++)
            (dark_stars[i].Active, light_stars[i].Active) = (i < steps, i < done);
    }

    static void Show(Image image, string icon) => image.Object.Active = FormUtility.SetImageFromAtlas(image, icon);
}
