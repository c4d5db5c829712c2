using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>The hand of cards. This first form shows four cards and the energy as a number.</summary>
public sealed class UIFormDeployVorrak : UIForm
{
    public readonly UIAction CardSelectedEvent = new(), WidgetPonterDownWithDelayEvent = new(), WidgetPonterUpEvent = new(), OnBeginClickedEvent = new(),
        TappedTheSameCardEvent = new(), OnBeginDragEvent = new(), OnDragEvent = new(), OnEndDragEvent = new(), ResetGhostEvent = new(), FirstTimeCardsFlightsCompletedEvent = new();

    public List<UIArenaDeployWidget> Cards = [];
    public SceneObject BottomContent = null!;
    public UIRect DeadDeployZone = null!;
    public WzText Energy = null!;

    VorrakMapView? view;

    public List<UIArenaDeployWidget> SelectedItems { get; } = [];
    public bool AreThereDraggingElements => Cards.Exists(card => card.IsDragging);
    public bool AllCardsIsVisible => Cards.TrueForAll(card => card.Visible);

    public void Activate(bool active) => BottomContent.Active = active;

    public void Refresh(VorrakMapView view, bool refreshFromUpdate, bool resetAll)
    {
        this.view = view;
        if (resetAll)
            DeselectCurrent(false, false, false, null, true, false);
        var cards = view.GetCardManagerBySide(view.GetOurSide());
        var hand = (ReadOnlySpan<CardData>)[cards.DeckMgr.Card1, cards.DeckMgr.Card2, cards.DeckMgr.Card3, cards.DeckMgr.Card4];
        for (var i = 0; i < Cards.Count; i++)
        {
            var (widget, card) = (Cards[i], hand[i]);
            if (!widget.LockVisibleChanging)
                widget.Visible = card.Code > 100 && view.PlayerGhostsManager?.GhostExists(card.Code, 0) != true;
            widget.Code = card.Code;
            widget.EnergyCost.text = $"{view.BattleProcessorInst.Context.GetCardItem(card.Code, card.Level)?.EnergyCost}";
        }
        Energy.text = $"{cards.EnergyMgr.EffectiveEnergy}";
    }

    public bool Selected(UIArenaDeployWidget widget) => SelectedItems.Contains(widget);

    public void Select(UIArenaDeployWidget item, bool dontChangeState, bool expandTriggerCollider, bool instantly)
    {
        if (!Selected(item))
            SelectedItems.Add(item);
        if (expandTriggerCollider)
            item.ExpandTriggerColliderFullScreen();
        if (!dontChangeState)
            item.PlayTapReactionAnimation(UIArenaDeployWidget.VisualState.Normal, UIArenaDeployWidget.VisualState.Selected);
        InvokeUIAction(CardSelectedEvent, item.CachedEventArgs);
    }

    public void DeselectCurrent(bool hidewidget, bool dontChangeState, bool onlyIfNotIsDragging, UIArenaDeployWidget? itemToDeselect, bool instantlyToNormalState, bool ignoreSameState)
    {
        for (var i = SelectedItems.Count - 1; i >= 0; i--)
        {
            var item = SelectedItems[i];
            if (onlyIfNotIsDragging && item.IsDragging || itemToDeselect != null && item != itemToDeselect)
                continue;
            item.ResetTrigger();
            if (hidewidget)
                item.Visible = false;
            item.GoToNormalStateImmediately();
            SelectedItems.RemoveAt(i);
        }
    }

    public bool HitInsideDeadZone(Vector3 hit)
    {
        var at = VorrakCamera.get.GetActiveCamera().ToScreen(hit);
        return PointIsInsideDeadZone(new(at.X, at.Y));
    }

    public bool PointIsInsideDeadZone(Vector2 point) => DeadDeployZone.Contains(point, UICamera.get.Camera);

    public void ShowEnergyCost(int value) { }

    public void HideEnergyCost() { }

    public void ShowPopup(UIArenaDeployWidget item) { }

    public void HidePopup() { }

    public override void AfterFormOpened()
    {
        base.AfterFormOpened();
        InvokeUIAction(FirstTimeCardsFlightsCompletedEvent);
    }

    protected override void OnFrame()
    {
        if (view.OrNull() != null)
            Refresh(view!, true, false);
    }
}
