namespace Vantorel;

/// <summary>A player who needs a name, and has been offered one.</summary>
class NameShot : ScreenShot
{
    const float Look = 0.6f;

    public override string Name => "screen-name";

    protected sealed override void Show()
    {
        var screen = new LoginInputTool(null, rename: false);
        screen.SetupTool();
        screen.GetUIForm<UIFormLoginInput>(form =>
        {
            form.Offer("Teabrewer42", isSuggestion: true);
            wzTimer.Wait(Look, () => Answer(form));
        });
    }

    protected virtual void Answer(UIFormLoginInput form) { }
}

/// <summary>Somebody else is called so.</summary>
sealed class NameTakenShot : NameShot
{
    public override string Name => "screen-name-taken";

    protected override void Answer(UIFormLoginInput form) => form.ShowLoginExists("Marlow");
}

/// <summary>The last moment to notice a slip.</summary>
sealed class NameSureShot : NameShot
{
    public override string Name => "screen-name-sure";

    protected override void Answer(UIFormLoginInput form) => form.OnOk();
}
