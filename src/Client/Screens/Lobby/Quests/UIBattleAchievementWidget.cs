using Vantorel.Engine;
using State = Vorrak.BattleAchievementData.StateInDeck;

namespace Vorrak;

/// <summary>A Feat in its list: whose it is, whom it takes to be beaten and how often, and its steps. Titles stand between them.</summary>
public sealed class UIBattleAchievementWidget : UIClaimRow<BattleAchievementData>, ILocalAnimationSpeedChangable
{
    public UICardPicture card = null!;
    public Image target_card = null!;

    // Where a bubble about either opens, above it or below, and where its arrow stands
    public UIRect CardUpPopupMarker = null!, CardBottomPopupMarker = null!, TargetCardUpPopupMarker = null!, TargetCardBottomPopupMarker = null!;
    public float CardPopupPivotValue = 0.1f, TargetCardPopupPivotValue = 0.5f;

    public WzText DescriptionText = null!, NameText = null!, RewardText = null!, UnitsCounter = null!, CompletedText = null!, SeparatorText = null!;
    public UISelectableItem ClaimButton = null!;

    /// <summary>One for each step, one over it when that is done, and one that lights up.</summary>
    public List<SceneObject> dark_stars = [], light_stars = [];
    public List<UIAchievementStar> anim_stars = [];

    public Animator animator = null!;

    /// <summary>All that can be seen of a Feat, and of a title.</summary>
    public SceneObject root = null!, separator = null!;

    readonly List<Goal> goals = [];

    public static readonly UIAction<GoalData> OnClaimEvent = new();
    public static readonly UIAction<UIBattleAchievementWidget> OnIconClickedEvent = new();
    public static readonly UIAction<UIBattleAchievementWidget> OnTargetIconClickedEvent = new();

    /// <summary>The picture of the card that brings an actor; 0 for none.</summary>
    public static int GetCardIconCode(int actorCode) => SharedBattleTables.Actors.GetActorConfig(actorCode, 1)?.CardIconCode ?? 0;

    /// <summary>The first step that is not paid, and its place; after the last one there is none, at -1.</summary>
    (int Place, Goal Goal) Current => goals.FindIndex(static goal => !goal.IsRewarded()) is >= 0 and var place ? (place, goals[place]) : (-1, default);

    // Called by the buttons

    public void OnClaim() => InvokeUIAction(OnClaimEvent, new(Data!.Achievement.ActorCode, Current.Goal.path));

    public void OnIconClick() => InvokeUIAction(OnIconClickedEvent, this);

    public void OnTargetIconClick() => InvokeUIAction(OnTargetIconClickedEvent, this);

    public void EnableClaimButton()
    {
        OfferClaim(true);
        SetClaimButton(usable: true);
    }

    public void DisableClaimButton() => SetClaimButton(usable: false);

    /// <summary>Lets the star of the present step light up, if the player has not watched that yet.</summary>
    public void AnimateStars(Action complete)
    {
        var (place, goal) = Current;
        if (place < 0 || goal.seen)
        {
            complete();
            return;
        }
        anim_stars[place].Animate(() =>
        {
            anim_stars[place].Object.Active = false;
            light_stars[place].Active = true;
            goals[place] = goal with { seen = true };
            var feat = Data!.Achievement.ActorCode;
            SharedBattleAchievements.SetGoalSeen(feat, goal.path);
            Data.Achievement = SharedBattleAchievements.Achievements[feat];
            complete();
        });
    }

    public void ShowCompletedText()
    {
        CompletedText.Object.Active = true;
        RewardText.Object.Active = false;
        ClaimButton.SetActive(false);
    }

    public void ChangeSpeed(float speed) => animator.Speed = speed;

    protected override Animator Mover => animator;

    protected override void Show(BattleAchievementData data)
    {
        root.Active = !data.IsSeparator;
        separator.Active = data.IsSeparator;
        SeparatorText.text = data.SeparatorTitle;
        if (!data.IsSeparator)
            ShowFeat(data, data.Achievement);
        ShowAtRest();
    }

    static void ShowIcon(Image image, string icon) => FormUtility.SetImageFromAtlas(image, icon);

    void ShowFeat(BattleAchievementData data, BattleAchievement feat)
    {
        goals.Clear();
        goals.Add(feat.Goal1);
        goals.AddRange(((Goal[])[feat.Goal2, feat.Goal3]).Where(static goal => !goal.Empty()));
        var goal = Current.Goal;
        DrawGoals();

        NameText.text = FeatTexts.Title(feat);
        DescriptionText.text = FeatTexts.Description(feat);
        UnitsCounter.text = $"x{goal.GoalCount}";
        RewardText.text = ClaimButton.Text = goal.Reward is { } reward ? $"{reward.Value} <sprite name={reward.Type}>" : "";
        CompletedText.Object.Active = false;
        // Steps are celebrated one after the other. Until its turn comes, one only says what it will pay.
        OfferClaim(goal.IsCompleted() && !data.DisableClaimButton);
        SetClaimButton(usable: !data.DisableClaimButton);

        card.Show(GetCardIconCode(feat.ActorCode), cost: false);
        UIExtentions.SetGrayScale(card.Icon, data.State == State.closed);
        ShowIcon(target_card, feat.TargetCode != 0 ? $"{GetCardIconCode(feat.TargetCode)}" : feat.TargetOnlyBuildings ? "any_building" : "any_unit");
    }

    void DrawGoals()
    {
        var (place, goal) = Current;
        var lit = goal.IsCompleted() && goal.seen ? place : place - 1;
        for (var i = 0; i < dark_stars.Count; i++)
        {
            (dark_stars[i].Active, light_stars[i].Active) = (i < goals.Count, i <= lit);
            anim_stars[i].Object.Active = false;
        }
    }

    void OfferClaim(bool offer)
    {
        RewardText.Object.Active = !offer;
        ClaimButton.SetActive(offer);
    }

    void SetClaimButton(bool usable)
    {
        Data!.DisableClaimButton = !usable;
        ClaimButton.SetUsable(usable);
    }
}

/// <summary>A step of a card's Feat.</summary>
public sealed record GoalData(int actor_code, GoalPaths path);
