namespace Vorrak;

/// <summary>
/// Hangs under the player's plate on the resources bar, which has the name, and is one with it: his Shine, his squad, and the letters that have come.
/// </summary>
public sealed class UIFormPlayer : UIForm
{
    public readonly UIAction OnIconFameClicked = new(), OnPlayerNameClicked = new(), OnLettersClicked = new();

    /// <summary>The group of its objects that the Bridge shows.</summary>
    public string BuilderGroupId = "";

    public WzText PlayerFameCounterBuilder = null!, SquadNameText = null!;
    public UIBadgeWidget badge = null!;
    public UIEventCounter InboxCounter = null!;

    [Given] public void IconFameClicked() => InvokeUIAction(OnIconFameClicked);

    public void OnPlayerNameClick() => InvokeUIAction(OnPlayerNameClicked);

    public void SetupForm()
    {
        DisableAllLogicalGroups();
        EnableLogicalGroup(BuilderGroupId);
        var fame = LibModel.Instance.Ours.Fame;
        PlayerFameCounterBuilder.text = string.Format(GlobalConstants.FameCounterTagFormat, L10N.ToDigitNumber(fame));
        var squad = LibModel.Instance.Squad.OurSquadBasicInfo;
        SquadNameText.text = squad == null ? GlobalConstants.BattleLogConstants.NoSquad : WzText.AsTyped(squad.name);
        badge.InitWithSquad(squad);
    }

    public void SetupInboxCounter(int count) => InboxCounter.SetValue(count, important: true);
}
