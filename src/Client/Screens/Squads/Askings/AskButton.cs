namespace Vantorel;

/// <summary>The button under the squad's chat with which the player asks for a card. While he has to wait, it counts the time.</summary>
sealed class AskButton(ToolBase tool, UISquadControlContentWidget panel)
{
    static RulesContext Rules => RulesContext.Client;

    /// <summary>Begins to follow the player's own record, which ends with the tool.</summary>
    public void Follow()
    {
        tool.Subscribe(panel.DonateRequestEvent, Ask);
        tool.Subscribe(panel.DonateRequestTimerTimeBecameInThePastEvent, Refresh);
        Refresh();
    }

    /// <summary>Called as well when the player's own record has changed.</summary>
    public void Refresh()
    {
        var mayAsk = DonateData.CheckSquadRequestAvailability(showError: false);
        var at = Rules.Model.Squad.NextDonateRequest();
        panel.ControlDonateRequestButtonGrayscale(!mayAsk || !Feature.CanShareContentWithOthers);
        panel.ShowHideDonateRequestButtonCounter(mayAsk && Feature.CanShareContentWithOthers);
        panel.SetupDonateRequestTimerText(!mayAsk && at >= Rules.ServerTimeSec ? L10N.Format(GlobalConstants.FormPackInfoConstants.TimeFormat, [at]) : "");
    }

    void Ask()
    {
        if (DonateData.CheckSquadRequestAvailability(showError: true))
            tool.Open(new RequestCardTool(tool.View, panel.RequestPopupMarker));
    }
}
