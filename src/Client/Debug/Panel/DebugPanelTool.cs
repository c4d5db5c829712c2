namespace Vantorel;

/// <summary>
/// The testers' panel: a tree of entries, one level at a time, over whatever the game shows. The entries stand in <see cref="DebugPanelEntries"/>, the
/// switches themselves in <see cref="DebugTool"/>.
/// </summary>
public sealed class DebugPanelTool : ToolBase
{
    readonly Vorrak.BridgeHold bridge = new();
    readonly Stack<List<UIDebugPanelItem>> levels = new([[.. DebugPanelEntries.Root()]]);

    public DebugPanelTool() : base(null) => HasForm<UIFormDebugPanel>(form =>
    {
        Subscribe(form.CloseEvent, CloseForm);
        Subscribe(form.BackEvent, GoBack);
        Subscribe(form.RootEvent, GoToRoot);
        Subscribe(form.ItemClickEvent, row => Press(row.Data!));
    }, shown: false);

    /// <summary>A tutorial that allows other forms only must not take the panel away.</summary>
    public override bool CheckFormsInModel() => false;

    public override void SubscribeToAllowEvents() { }

    public void ShowForm()
    {
        bridge.Begin();
        ShowUIForm<UIFormDebugPanel>(UIFormManager.TOP_CANVAS);
        // What the entries tell passes in front of the panel.
        GetUIForm<UIFormDebugPanel>(static form =>
        {
            form.Object.SiblingIndex = int.MaxValue;
            App.get.CreateMessagesTool().GetForm<UIFormMessages>()?.Object.SiblingIndex = int.MaxValue;
        });
        Refresh(fromTop: false);
    }

    public void CloseForm()
    {
        CloseUIForm<UIFormDebugPanel>();
        bridge.End();
    }

    protected override void End() => bridge.Dispose();

    void Refresh(bool fromTop) => GetUIForm<UIFormDebugPanel>(form => form.ShowLevel(levels.Peek(), isRoot: levels.Count == 1, fromTop));

    void GoBack()
    {
        if (levels.Count > 1)
            levels.Pop();
        Refresh(fromTop: true);
    }

    void GoToRoot()
    {
        while (levels.Count > 1)
            levels.Pop();
        Refresh(fromTop: true);
    }

    void Press(UIDebugPanelItem item)
    {
        if (item.WhyNot is { } reason)
        {
            ShowMessage(reason, MessageDetailsType.Critical);
            return;
        }
        try
        {
            if (item.Rows != null)
                levels.Push([.. item.Rows()]);
            // What an entry opens finds the Bridge free.
            if (item.Closes)
                CloseForm();
            // Not everything can be seen to act. What has something to say takes the place of this.
            if (item is { Rows: null, IsCheckBox: false })
                ShowMessage(WzText.AsTyped(item.Title));
            item.Press();
        }
        catch (Exception e)
        {
            // A tester reads at once what has gone wrong, and the game goes on.
            wzLog.Error(this, e.ToString());
            ShowMessage($"{item.Title}: {WzText.AsTyped(e.Message)}", MessageDetailsType.Critical);
            ShowForm();
        }
        if (!item.Closes)
            Refresh(fromTop: item.Rows != null);
    }
}
