using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Tells of the arena in front of the wheel: its name, and the cards that join there.</summary>
public sealed class UIFormSelectedArenaInfo : UIForm
{
    /// <summary>A window of this width has room for the panel beside the island, as the wheel's stage shows it; a narrower one only below.</summary>
    const float WideFrom = 1400;

    // Of the panel below the island: the cards stand in long rows where those are fewer, so that they hide nothing of it.
    const int ShortRow = 4, LongRow = 6;

    static readonly int ShowTrigger = Animator.Id("Show"), HideTrigger = Animator.Id("Hide");

    public readonly UIAction<InfoAboutArenaData> InfoEvent = new();
    public readonly UIAction<UIProfileCardWidget> CardClickedEvent = new();

    public WzText title = null!;
    public Animator animator = null!;

    /// <summary>They hold the cards. Those without any are away.</summary>
    public List<SceneObject> rows = [];
    public Grid CardsGrid = null!;
    public LinearGroup Content = null!;

    InfoAboutArenaData? _data;
    bool isHidden = true;
    float shownWidth;

    List<UIProfileCardWidget> Cards => field ??= [.. rows.SelectMany(static row => row.Children).Select(static card => card.Get<UIProfileCardWidget>()!)];

    public void Refresh(InfoAboutArenaData data)
    {
        _data = data;
        title.text = data.ArenaName;
        for (var i = 0; i < Cards.Count; i++)
        {
            Cards[i].Object.Active = i < data.CardsData.Count;
            if (i < data.CardsData.Count)
                Cards[i].Refresh(data.CardsData[i]);
        }
        foreach (var row in rows)
            row.Active = row.Children.Any(static card => card.Active);
        Arrange();
    }

    public void Show()
    {
        isHidden = false;
        animator.ClearTrigger(HideTrigger);
        animator.Fire(ShowTrigger);
    }

    public void Hide()
    {
        if (isHidden)
            return;
        isHidden = true;
        animator.ClearTrigger(ShowTrigger);
        animator.Fire(HideTrigger);
    }

    public void InfoButtonClick()
    {
        if (_data != null)
            InvokeUIAction(InfoEvent, _data);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        PassOn(UIProfileCardWidget.OnCardClickEvent, CardClickedEvent);
    }

    protected override void OnFrame()
    {
        if (shownWidth != rectTransform.Size.X)
            Arrange();
    }

    void Arrange()
    {
        shownWidth = rectTransform.Size.X;
        var isWide = shownWidth >= WideFrom;
        var panel = animator.Object.Get<UIRect>()!;
        panel.AnchorMin = panel.AnchorMax = panel.Pivot = new(isWide ? 0 : 0.5f, 0);
        panel.AnchoredPosition = isWide ? new(20, 20) : new(0, 14);
        panel.SetSize(0, isWide ? 404 : 608);
        // Beside the island the pennant leaves no room to its sides.
        Content.Padding = Content.Padding with { Top = isWide ? 34 : 12 };
        CardsGrid.Columns = isWide || RowsOf(ShortRow) == RowsOf(LongRow) ? ShortRow : LongRow;
    }

    int RowsOf(int cards) => ((_data?.CardsData.Count ?? 0) + cards - 1) / cards;
}
