using AnnouncementData = Vorrak.UIFormAnnouncement.AnnouncementData;

namespace Vorrak;

/// <summary>Tells the player something great over the Bridge. Once he has seen how a league's season has ended, he gets what it pays.</summary>
public sealed class AnnouncementTool : ToolBase
{
    /// <summary>Seconds in which the Bridge is seen before.</summary>
    const float Pause = 0.5f;

    /// <summary>What a button may do. The data come from the server, which can't name anything else.</summary>
    static readonly Dictionary<string, Action<AnnouncementTool>> Operations = new() { [nameof(OpenShop)] = static tool => tool.OpenShop() };

    readonly AnnouncementData? _AnnouncementData;

    public AnnouncementTool(MapView? view, AnnouncementData? data = null) : base(view)
    {
        _AnnouncementData = data;
        HasForm<UIFormAnnouncement>(SetupAnnouncement, shown: false);
    }

    /// <summary>A tester looks at it: nothing is paid.</summary>
    public bool IsSample { get; init; }

    public override void AddForm(string name)
    {
        base.AddForm(name);
        wzTimer.Wait(Pause, () =>
        {
            if (!IsDestroying)
                ShowUIForm<UIFormAnnouncement>(UIFormManager.TOP_CANVAS);
        });
    }

    /// <summary>Over the Bridge, or over whatever scene there is.</summary>
    public void OpenShop() => App.get.GetCurrentMapView()?.ResourcesTool?.AddArenaShopChildTool(ShopMode.none);

    void SetupAnnouncement(UIFormAnnouncement form)
    {
        Subscribe(form.FormOpenedEvent, form.Show);
        Subscribe(form.FadeOutCompletedEvent, ApplyClickHandler);
        Subscribe(form.PressButtonEvent, () => ButtonFormHandler(form));
        if (_AnnouncementData != null)
            form.Refresh(_AnnouncementData);
    }

    void ButtonFormHandler(UIFormAnnouncement form)
    {
        if (form.CustomActionName == "")
            return;
        form.Hide();
        if (Operations.TryGetValue(form.CustomActionName, out var operation))
            operation(this);
        else
            wzLog.Warn(this, $"An announcement asks for \"{form.CustomActionName}\", which no button can do");
    }

    /// <summary>Pays what the season has brought. If the rules refuse that now, the announcement comes again with the next lobby.</summary>
    void ApplyClickHandler()
    {
        if (IsSample || LeagueHelper.ResultsDelayedAction is not { } order)
        {
            Destroy();
            return;
        }
        var action = App.CreateFromParams(order, executeAtCmd: false);
        this.HandOver((paid, refused) => (App.get.ExecuteDelayedAction(order, executeAtCmd: false, action) == "" ? paid : refused)(), () =>
        {
            LeagueHelper.ResultsDelayedAction = null;
            // A crate takes the place of the announcement.
            if (order.Get("container", 0) is not 0 and var crate)
                ParentTool?.ShowCrate(action?.Changes ?? action?.DryChanges, packId: null, from: default, crate);
        });
        Destroy();
    }
}
