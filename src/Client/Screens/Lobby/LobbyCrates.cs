/*
 * Keeps the crate displays of the Bridge in step with the model, and runs the actions that finish
 * and open crates. The two setup methods tie the forms' events to it; a press goes through Press
 * or OpenAtOnce to Open, which hands over one action and shows what it changed. RefreshHarvesters
 * first finishes crates if asked, then redraws the front monitor, the ship and the battle button.
 * Finishing changes the crates and so calls back into PacksChangedHandler, which isFinishing holds
 * off.
 */
using System.Numerics;
using PackType = Vantorel.VorrakGetPackDataAction.PackType;

namespace Vorrak;

/// <summary>The crates of the Bridge: the Free Crate, the Star Crate, and those on the four winches.</summary>
sealed class LobbyCrates(MainVorrakBuilderTool bridge)
{
    /// <summary>
    /// True only while FinishOpeningPacks runs. Without it PacksChangedHandler would start another
    /// round of finishing from inside the first.
    /// </summary>
    bool isFinishing;

    static RulesContext Rules => RulesContext.Client;

    static string FreePack => $"{PackType.free}";
    static string StarsPack => $"{PackType.stars}";

    public void SetupFormFreeAndStarsPack(UIFormFreeAndStarsPack form)
    {
        bridge.Subscribe(form.FreePackButtonClickedEvent, icon => OpenAtOnce(FreePack, icon));
        bridge.Subscribe(form.StarsPackButtonClickedEvent, icon => OpenAtOnce(StarsPack, icon));
        bridge.Subscribe(form.FreePackTimeBecameInThePastEvent, form.SetupFreePackButtonForOpenVisualState);
        // Time alone opens the Free Crate, but the Star Crate may still lack stars, so ShowStars
        // decides between open and progress.
        bridge.Subscribe(form.StarsPackTimeBecameInThePastEvent, () => ShowStars(form));
        UpdateFreePackButton();
        UpdateStarsPackButton();
    }

    public void SetupFormFrontMonitor(UIFormFrontMonitor form)
    {
        bridge.Subscribe(form.HarvesterClickEvent, Press);
        foreach (var winch in form.Harvesters)
            bridge.Subscribe(winch.OnTimeBecameInThePastEvent, _ => RefreshHarvesters(checkFinishing: true));
        form.UpdateForm();
    }

    public void PacksChangedHandler()
    {
        // What is finished changes the crates again.
        if (isFinishing)
            return;
        RefreshHarvesters(checkFinishing: true);
        UpdateStarsPackButton();
        UpdateFreePackButton();
    }

    /// <param name="checkFinishing">Crates whose time has come are up now.</param>
    public void RefreshHarvesters(bool checkFinishing)
    {
        // Finishing comes before the drawing, so that everything below shows the crates as they
        // are afterwards.
        if (checkFinishing)
            FinishOpeningPacks();
        bridge.GetForm<UIFormFrontMonitor>()?.UpdateForm();
        if (ArenaLobbyMgr.instance.Cockpit is { } ship)
        {
            ship.Harvesters.RefreshHarvestersFromModel();
            ship.Bubbles.CreateBubbles(force: false);
            ship.Bubbles.RefreshBubbles();
            // The position of a slot in HarvesterPacksIds is the number of its winch, so the order
            // of that list matters.
            foreach (var (winch, slot) in GlobalConstants.WorldSections.HarvesterPacksIds.Index())
                ship.CockpitFrontMonitorCtr.Turn(winch, isHauling: ReadyAt(slot) > 0);
        }
        if (Feature.MultiplayerSessionsIsAvailable)
            bridge.GetForm<UIFormCentralMonitors>()?.PulseBattleButton(CheckAvailablePrize());
    }

    public void UpdateFreePackButton() => bridge.GetUIForm<UIFormFreeAndStarsPack>(form =>
    {
        var at = ReadyAt(FreePack);
        // The comparison is strict: a crate ready at 1000 still shows its timer at server time
        // 1000 and opens at 1001.
        if (at < Rules.ServerTimeSec)
            form.SetupFreePackButtonForOpenVisualState();
        else
            form.SetupFreePackButtonForTimerVisualState(at);
    });

    public void UpdateStarsPackButton() => bridge.GetUIForm<UIFormFreeAndStarsPack>(form =>
    {
        var at = ReadyAt(StarsPack);
        if (at < Rules.ServerTimeSec)
            ShowStars(form);
        else
            form.SetupStarsPackButtonForTimerVisualState(at);
    });

    /// <summary>A victory would bring a crate: there is a free winch for it.</summary>
    public static bool CheckAvailablePrize() => Packs.Instance.AtLeastOneHarvesterDoesNotExist();

    static void ShowStars(UIFormFreeAndStarsPack form)
    {
        const int Needed = VorrakGetPackDataAction.MAX_PACK_STARS;
        // A remembered count goes before the model's, and -1 means that none is remembered. With 4
        // remembered and 7 in the model, the button shows 4.
        var stars = UIFormFreeAndStarsPack.PreviousStarsCount is not -1 and var before ? before : LibModel.Instance.GetCurrentStars();
        if (stars >= Needed)
            form.SetupStarsPackButtonForOpenVisualState();
        else
            form.SetupStarsPackButtonForProgressVisualState(stars, Needed);
    }

    static int ReadyAt(string pack) => LibModel.Instance.Ours.Crate(pack).At;

    void FinishOpeningPacks()
    {
        isFinishing = true;
        // Every slot gets the action, with no look at its time here and with messages turned off.
        foreach (var slot in GlobalConstants.WorldSections.HarvesterPacksIds)
            bridge.ExecuteAction(new VorrakFinishOpenPackAction(Rules, slot), showMessage: false);
        MapView.SendActions(true);
        isFinishing = false;
    }

    void Press(UIFrontMonitorHarvesterWidget winch)
    {
        // Finishing goes first, so that the mode read below already fits a crate whose time has
        // just come.
        FinishOpeningPacks();
        if (winch.PackId == "")
            return;
        var (mode, at) = (Packs.Instance.GetPackOpenMode(winch.PackId), LobbyPlaces.OnScreen(winch.Icon.Object));
        if (mode == PackOpenModeType.OpenUnlocked)
            Open(winch.PackId, winch.Code, at);
        else
            bridge.Doors.Open(new ArenaPackInfoTool(bridge.View, mode, winch.Code, winch.PackId, at));
    }

    void OpenAtOnce(string pack, Vector3 icon)
    {
        var at = UICamera.get.Camera.ToScreen(icon);
        // When the crate could not be opened, its button stays as it is.
        if (!Open(pack, code: 0, new(at.X, at.Y)))
            return;
        if (pack == StarsPack)
        {
            BattleWinnings.ForgetStars();
            UpdateStarsPackButton();
        }
        else
            UpdateFreePackButton();
    }

    /// <summary>Takes what is in a crate, and shows it.</summary>
    bool Open(string pack, int code, Vector2 from)
    {
        // The callback reads action.Changes when HandOver runs it, not when it is passed in.
        var action = new VorrakClickOnHarvesterPackAction(Rules, pack);
        return bridge.HandOver(action, () => bridge.ShowCrate(action.Changes, pack, from, code));
    }
}
