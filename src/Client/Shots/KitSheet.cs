using Vantorel.Engine;

namespace Vantorel;

/// <summary>All widgets on one sheet, some of them under the pointer or pressed.</summary>
public sealed class KitSheet : ShotScene
{
    public override string Name => "Kit";

    public override void Build()
    {
        var sheet = Place(nameof(KitSheet));
        sheet.GetBelow<TextField>()!.Activate();
        foreach (var one in sheet.Childrens().Where(one => one.Name is "Over" or "Down"))
        {
            var button = one.Get<WZ_Btn>()!;
            button.OnPointerEnter(new PointerEvent());
            if (one.Name == "Down")
                button.OnPointerDown(new PointerEvent());
        }
    }

    /// <summary>Starts the game's services, and lays a template on a canvas.</summary>
    internal static SceneObject Place(string template)
    {
        Services.StartWithContent();
        App.Create();
        var placed = Resources.Load<SceneObject>(template)!.Copy(Scene.Tagged(UIFormManager.MAIN_CANVAS));
        placed.Active = true;
        return placed;
    }
}

/// <summary>How widgets move: two buttons are pressed and let go, numbers count, a bubble opens and closes, then a menu.</summary>
public sealed class KitMotion : ShotScene
{
    public override string Name => "KitMotion";

    public override void Build()
    {
        var placed = KitSheet.Place("KitStage");
        var (button, item) = (Find<UIRect>("Button"), Find<UIRect>("Item"));
        Find<UISmoothTextCounter>("Counter").CounterValue = 4655;
        Find<UISmoothScale>("Bar").SetValue(0.2f, 0, 1);
        Routines.Start(Steps());

        IEnumerator<Wait?> Steps()
        {
            // The clock runs in even steps from the first frame on.
            yield return null;
            yield return Wait.Real(0.1f);
            Touch(0, button, down: true);
            Touch(1, item, down: true);
            Find<UISmoothTextCounter>("Counter").CounterValue = 12480;
            Find<UISmoothScale>("Bar").SetValue(0.72f, 0, 1);
            yield return Wait.Real(0.2f);
            Touch(0, button, down: false);
            Touch(1, item, down: false);
            yield return Wait.Real(0.2f);
            var popup = Find<UIUniversalPopupWidget>("Popup");
            popup.GetInvariantContentObject<UIUniversalPopupInfoTextWidget>()!.Refresh("Mends friends within 2.5 m once a second.");
            popup.Show(UIUniversalPopupWidget.ArrowPosition.top, Find<UIRect>("Anchor"));
            yield return Wait.Real(0.4f);
            popup.Hide();
            yield return Wait.Real(0.2f);
            var menu = popup.GetInvariantContentObject<UIPopupMenuContentWidget>()!;
            menu.RegisterMenuItem("Profile", null);
            menu.RegisterMenuItem_Accept("Invite", null, "12 / 50");
            menu.RegisterMenuItem_Warning("Send away", null);
            menu.RegisterMenuItem_Disable("Promote", null);
            popup.Show(UIUniversalPopupWidget.ArrowPosition.bottom, Find<UIRect>("Anchor"));
        }

        T Find<T>(string name) where T : class => placed.Childrens().First(one => one.Name == name).Get<T>()!;
    }

    static void Touch(int finger, UIRect at, bool down)
    {
        var point = at.MiddleOnScreen();
        Input.Feed(down ? InputEvent.TouchBegan(finger, point) : InputEvent.TouchEnded(finger, point));
    }
}

/// <summary>What players choose and write, and a pane that is empty, one that waits, one that failed.</summary>
public sealed class KitChoices : ShotScene
{
    public override string Name => "KitChoices";

    public override void Build()
    {
        var panes = new List<UIPane>();
        KitSheet.Place("KitChoices").GetAllBelow(panes);
        panes[0].ShowEmpty();
        panes[1].ShowWaiting();
        panes[2].TryAgainEvent.Subscribe(_ => panes[2].ShowWaiting());
        panes[2].ShowFailed();
    }
}

/// <summary>Lists of even and of mixed rows.</summary>
public sealed class KitLists : ShotScene
{
    public override string Name => "KitLists";

    public override void Build()
    {
        var lists = new List<UIScrollList>();
        KitSheet.Place("KitLists").GetAllBelow(lists);
        lists[0].Refresh(LetterExample.Letters(5000));
        lists[1].Refresh(LadderExample.Ladder(5000));
        lists[1].JumpTo(2500);
    }
}

/// <summary>A long page on its way to one of its parts, a chat that the player has scrolled back, and a shelf.</summary>
public sealed class KitPages : ShotScene
{
    const int Read = 30;

    public override string Name => "KitPages";

    public override void Build()
    {
        var placed = KitSheet.Place("KitPages");
        var lists = new List<UIScrollList>();
        placed.GetAllBelow(lists);
        lists[0].Refresh(LetterExample.Letters(60));
        lists[0].JumpTo(Read);
        lists[1].Refresh(LadderExample.Ladder(40));
        var deck = placed.GetBelow<UIDeck>()!;
        deck.Refresh(null);
        Routines.Start(Steps());

        IEnumerator<Wait?> Steps()
        {
            yield return Wait.Real(0.2f);
            deck.ScrollTo("Friends", smooth: true);
        }
    }
}

/// <summary>A list that is full, one that is empty, one that waits, and one that could not be had.</summary>
public sealed class KitStates : ShotScene
{
    public override string Name => "KitStates";

    public override void Build()
    {
        var panes = new List<UIPane>();
        KitSheet.Place("KitStates").GetAllBelow(panes);
        panes[0].ShowRows(panes[0].Object.GetBelow<UIScrollList>()!, LadderExample.Ladder(300));
        panes[1].ShowRows(panes[1].Object.GetBelow<UIScrollList>()!, Array.Empty<LadderExample>());
        panes[2].ShowWaiting();
        panes[3].TryAgainEvent.Subscribe(_ => panes[3].ShowWaiting());
        panes[3].ShowFailed();
    }
}

/// <summary>A model that the player turns, and a note that can be drawn along.</summary>
public sealed class KitDrags : ShotScene
{
    public override string Name => "KitDrags";

    public override void Build()
    {
        var model = KitSheet.Place("KitDrags").GetBelow<UIDraggableRenderer3D>()!;
        model.SetObjectToRender(ArenaObjectsPool.get.request_object("harvester_8"));
    }
}
