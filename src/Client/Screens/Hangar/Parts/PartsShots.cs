using Vantorel.Engine;

namespace Vorrak;

/// <summary>The player looks at his weapon hand.</summary>
class HangarPartShot : HangarDeckShot
{
    const float Curtain = 0.8f, Look = 1.5f;

    public override string Name => "screen-hangar-part";

    protected override IEnumerator<Wait?> Steps(DeckAndHeroManagementTool screen)
    {
        yield return Wait.Game(Curtain);
        screen.Dressing.OnHeroPartItemSelected(PresetManager.Instance.GetCardItem(155002));
        yield return Wait.Game(Look);
    }

    /// <summary>As his click would</summary>
    protected static void Press(WZ_Btn button) => button.OnPointerClick(new PointerEvent());
}

/// <summary>He has had it taken off, thinks of another one, and has that put on after the sixth second.</summary>
sealed class HangarChoiceShot : HangarPartShot
{
    const float TakeOff = 2.5f, Think = 1.2f;

    public override string Name => "screen-hangar-choice";
    public override double After => 6;

    protected override IEnumerator<Wait?> Steps(DeckAndHeroManagementTool screen)
    {
        yield return Wait.For(base.Steps(screen));
        var form = screen.GetForm<UIFormHeroHangarDisplay>()!;
        Press(form.ChangeButton);
        yield return Wait.Game(TakeOff);
        form.ItemsScroll.GetAllScrollWidgets().OfType<UIHeroHangarDisplayWidget>().First(part => part.Data!.Code == 155006).OnItemClicked();
        yield return Wait.Game(Think);
        Press(form.ApplyButton);
    }
}

/// <summary>He has it raised; take several moments from the seventh second on.</summary>
sealed class HangarRaisingShot : HangarPartShot
{
    const float Read = 1.2f;

    public override string Name => "screen-hangar-raised";

    protected override IEnumerator<Wait?> Steps(DeckAndHeroManagementTool screen)
    {
        LibModel.Instance.our_world!.Map("vx_techs")!.Map("155002")!["count"] = 100;
        yield return Wait.For(base.Steps(screen));
        Press(screen.GetForm<UIFormHeroHangarDisplay>()!.UpgradeButton);
        yield return Wait.Game(Read);
        screen.ChildTool!.GetForm<UIFormCardInfo>()!.UpgradeButon.OnPointerClick(null);
    }
}
