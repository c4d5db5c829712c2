/*
 * Fills four crate widgets from the player's slots and, while every slot is still to be begun,
 * makes them stir in turn. UpdateForm decides whether they may; OnFrame waits for the time and
 * starts a round, in which each widget calls back to start the next. The end of a round sets the
 * time of the following one.
 */
using Vantorel.Engine;

namespace Vorrak;

/// <summary>The crates on the four winches. While none is being hauled up they stir one after the other, so that the player begins with one.</summary>
public sealed class UIFormFrontMonitor : UIForm
{
    const float FistTimeSelectDelay = 3, SelectDelay = 1.5f;

    bool shouldSelect, isSelecting;
    double startSelectTime;

    /// <summary>Carries the crate that was pressed.</summary>
    public readonly UIAction<UIFrontMonitorHarvesterWidget> HarvesterClickEvent = new();

    public UIFrontMonitorHarvesterWidget FirstHarvester = null!, SecondHarvester = null!, ThirdHarvester = null!, FourthHarvester = null!;

    /// <summary>
    /// Setting true again puts the next round off by another 3 seconds, so each UpdateForm can
    /// delay it. Setting false lets a running round finish and only keeps a new one from starting.
    /// </summary>
    public bool ShouldSelectHarvesters
    {
        get => shouldSelect;
        set
        {
            shouldSelect = value;
            ControlStartSelectFirstTime();
        }
    }

    /// <summary>
    /// Built at the first reading and then kept, so the four fields must be filled by then. The
    /// order must be that of the slots' ids, with which UpdateForm pairs them.
    /// </summary>
    public UIFrontMonitorHarvesterWidget[] Harvesters => field ??= [FirstHarvester, SecondHarvester, ThirdHarvester, FourthHarvester];

    public void ControlStartSelectFirstTime()
    {
        if (shouldSelect)
            startSelectTime = Clock.RealNow + FistTimeSelectDelay;
    }

    public void UpdateForm()
    {
        var slots = GlobalConstants.WorldSections.HarvesterPacksIds;
        foreach (var (widget, slot) in Harvesters.Zip(slots))
        {
            var code = Packs.Instance.GetPackCode(slot);
            widget.Object.Active = code > 0;
            widget.Refresh(code, slot);
        }
        ShouldSelectHarvesters = slots.All(static slot => Packs.Instance.GetPackOpenMode(slot) == PackOpenModeType.BeginOpen);
    }

    public void ShowOrHideAllHarvesterPacks(bool isShow, bool instantly)
    {
        foreach (var widget in Harvesters)
            widget.ShowOrHideByGlitch(isShow, instantly);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        PassOn(UIFrontMonitorHarvesterWidget.OnHarvesterClickedEvent, HarvesterClickEvent);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ControlStartSelectFirstTime();
    }

    protected override void OnFrame()
    {
        if (!shouldSelect || isSelecting || Clock.RealNow < startSelectTime || !Array.Exists(Harvesters, static one => one.Object.Active))
            return;
        isSelecting = true;
        Select(0);
    }

    /// <summary>
    /// Runs through indices 0 to 3 by callbacks; index 4 ends the round and allows another 1.5
    /// seconds later. A widget that never called back would leave isSelecting set and stop all
    /// further rounds.
    /// </summary>
    void Select(int index)
    {
        if (index < Harvesters.Length)
            Harvesters[index].Select(() => Select(index + 1));
        else
            (isSelecting, startSelectTime) = (false, Clock.RealNow + SelectDelay);
    }
}
