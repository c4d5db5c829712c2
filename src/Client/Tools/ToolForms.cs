/*
 * Keeps one tool's forms as three separate records: declarations, proxies keyed by form type name,
 * and event subscriptions. Declare only stores a description; AddDeclared later looks it up by
 * name and makes the proxy, so declaring has to come first. Allow discards the proxies and builds
 * the set again from the world's "allowed_forms" map, asking the tool to add each form. Closing or
 * hiding forms leaves both the proxies and the subscriptions recorded here.
 */
namespace Vantorel;

/// <summary>A tool's forms: their proxies, what the tool hears from them, and which of them the player's world allows.</summary>
sealed class ToolForms(ToolBase tool)
{
    /// <summary>Those that may always come, whatever the tutorial shows.</summary>
    static readonly string[] AlwaysAllowed = [nameof(UIFormBlurScreen), nameof(UIFormPreloader), nameof(UIFormHouston), nameof(UIFormCursorMarker)];

    readonly List<DeclaredForm> declared = [];
    readonly Dictionary<string, UIFormProxy> proxies = [];
    readonly List<Subscription> subscriptions = [];

    /// <summary>The player sees one of them whole.</summary>
    public bool StandThere => proxies.Values.Any(static proxy => proxy.FormInstance is { Object.ActiveInTree: true } form && form.IsIdleState());

    public void Declare(DeclaredForm form) => declared.Add(form);

    public void AddDeclared(string name)
    {
        // An undeclared name is passed over silently. With two declarations of the same type name,
        // the first one wins.
        if (declared.Find(form => form.Type.Name == name) is not { } wanted)
            return;
        var proxy = UIFormManager.Instance.GetFormProxy(wanted.Type, wanted.Content);
        // Registered before its setup runs, so Proxy(name) already finds it from within the Setup
        // callback.
        Add(proxy);
        proxy.Setup(wanted.Setup);
        proxy.SetupForm(wanted.Modal);
        if (wanted.Shown)
            proxy.ShowOrHide(true, wanted.CanvasName);
    }

    public void AddAllDeclared()
    {
        foreach (var form in declared)
            tool.AddForm(form.Type.Name);
    }

    public void CloseAll()
    {
        foreach (var proxy in proxies.Values)
            proxy.Close();
    }

    /// <summary>
    /// A second proxy of the same form type replaces the first here without closing it.
    /// </summary>
    public void Add(UIFormProxy proxy) => proxies[proxy.FormType.Name] = proxy;

    public UIFormProxy? Proxy(string name) => proxies.GetValueOrDefault(name);

    public void HideAll()
    {
        foreach (var proxy in proxies.Values)
            proxy.ShowOrHide(false);
    }

    /// <param name="page">Whose rows are heard; null to hear the slot's owner.</param>
    public void Subscribe(UIBase? page, UIBase.UIAction e, Action<UIEventArgs> handler)
    {
        // Forms are set up again and again; that subscribes nobody twice.
        if (subscriptions.Exists(known => known.Page == page && known.Event == e))
            return;
        if (page != null)
            page.Hear(e, handler);
        else
            e.Subscribe(handler);
        subscriptions.Add(new(page, e, handler));
    }

    public void Unsubscribe(UIBase.UIAction e)
    {
        // Searches from the end, so one call ends only the newest subscription. If pages A and B
        // both hear the event, in that order, B's ends and A's stays.
        var last = subscriptions.FindLastIndex(known => known.Event == e);
        if (last < 0)
            return;
        subscriptions[last].End();
        subscriptions.RemoveAt(last);
    }

    public void UnsubscribeAll()
    {
        subscriptions.ForEach(static one => one.End());
        subscriptions.Clear();
    }

    public void Allow()
    {
        var allowed = AllowedByWorld();
        if (tool.CheckFormsInTool(allowed))
            return;
        tool.UnsubscribeAllFormsSubscribtions();
        tool.RemoveAllForms();
        // Must come before the adding below: AddOnce skips any name still found here.
        proxies.Clear();
        if (allowed == null || !tool.CheckFormsInModel())
        {
            tool.AddAllForms();
            return;
        }
        foreach (var name in allowed.Keys)
        {
            // A name may be reached twice, as a key and as another key's counterpart; AddOnce adds
            // it once. Counterparts are followed one step only.
            AddOnce(name);
            if (tool.SameFormsMapping.TryGetValue(name, out var other))
                AddOnce(other);
        }
        foreach (var name in AlwaysAllowed)
            AddOnce(name);
    }

    void AddOnce(string name)
    {
        if (!proxies.ContainsKey(name))
            tool.AddForm(name);
    }

    // Null: no restriction.
    static JsonMap? AllowedByWorld() => LibModel.Instance.OurWorldLoaded ? LibModel.Instance.world?.Map("user")?.Map("allowed_forms") : null;

    sealed record Subscription(UIBase? Page, UIBase.UIAction Event, Action<UIEventArgs> Handler)
    {
        public void End()
        {
            if (Page != null)
                Page.Unhear(Event, Handler);
            else
                Event.Unsubscribe(Handler);
        }
    }
}

/// <summary>What a tool says of one of its forms.</summary>
sealed record DeclaredForm(Type Type, Action<UIFormProxy, UIEventArgs?> Setup, bool Modal, string CanvasName, bool Shown, Type? Content);
