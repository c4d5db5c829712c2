using Vantorel.Engine;

namespace Vorrak;

/// <summary>Tells of the arena in front of the wheel: its name, and the cards that join there.</summary>
public sealed class UIFormSelectedArenaInfo : UIForm
{
    static readonly int ShowTrigger = Animator.Id("Show"), HideTrigger = Animator.Id("Hide");

    public readonly UIAction<InfoAboutArenaData> InfoEvent = new();
    public readonly UIAction<UIProfileCardWidget> CardClickedEvent = new();

    public WzText title = null!;
    public Animator animator = null!;

    /// <summary>They hold the cards. Those without any are away.</summary>
    public List<SceneObject> rows = [];

    InfoAboutArenaData? _data;
    bool _isHiden = true;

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
    }

    public void Show()
    {
        _isHiden = false;
        animator.ClearTrigger(HideTrigger);
        animator.Fire(ShowTrigger);
    }

    public void Hide()
    {
        if (_isHiden)
            return;
        _isHiden = true;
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
}
