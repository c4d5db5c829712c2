using Vantorel.Engine;

namespace Vantorel;

/// <summary>Gives tools their forms. It makes each one when it is first shown, and puts it on its canvas.</summary>
public sealed class UIFormManager
{
    // Names of canvases. Those in the lobby's scene are found by their tags.
    public const string MAIN_CANVAS = "MainCanvas";
    public const string TOP_CANVAS = "TopCanvas";
    public const string COCKPIT_CANVAS = "CockpitCanvas";
    public const string FRONT_MONITOR_CANVAS = "FrontMonitorCanvas";
    public const string CARDS_MONITOR_CANVAS = "CardsMonitorCanvas";
    public const string BIG_MONITOR_CANVAS = "BigMonitorCanvas";

    /// <summary>Those on the Bridge.</summary>
    public static readonly IReadOnlyList<string> LobbyCanvases = [COCKPIT_CANVAS, FRONT_MONITOR_CANVAS, CARDS_MONITOR_CANVAS, BIG_MONITOR_CANVAS];

    static UIFormManager? instance;

    readonly FormCanvases canvases = new();
    readonly FormPlacing placing;
    UIScreenshoter? topPicture;

    /// <summary>A modal form has opened, or has closed for good.</summary>
    public News<Type> ModalFormOpened { get; } = new();
    public News<Type> ModalFormClosed { get; } = new();

    /// <summary>On while the program ends: forms that go wait for no motion any more.</summary>
    public bool FormsGoAtOnce { get; set; }

    UIFormManager() => placing = new FormPlacing(canvases);

    public static UIFormManager Instance => instance ?? Make();

    public static void Create() => _ = Instance;

    /// <summary>A new proxy; the tool that asked keeps it.</summary>
    /// <param name="content">The widget that a form of a general kind will hold, if that is known.</param>
    public UIFormProxy GetFormProxy(Type formType, Type? content = null) => new(formType, placing) { Content = content };

    /// <summary>Lies under all others.</summary>
    public Canvas GetMainCanvas() => canvases.Named(MAIN_CANVAS)!;

    /// <summary>Where forms go that name no canvas.</summary>
    public Canvas GetActiveCanvas() => canvases.Active;

    /// <summary>Lies over all others.</summary>
    public Canvas GetTopCanvas() => canvases.Top;

    /// <summary>How many canvases lie under modal forms.</summary>
    public int DisabledCanvasesCount() => canvases.Covered.Count;

    /// <summary>Covers everything with a picture of the screen, until <see cref="ReleaseTopCanvasScreenshoter"/>.</summary>
    public void MakeTopCanvasScreenshot(bool blur)
    {
        ReleaseTopCanvasScreenshoter();
        topPicture = UIScreenshoter.Make(canvases.Top, blur);
        topPicture?.AddAfterScreenshotCallback(() => topPicture?.StartAlphaAndColorJobs(opening: true));
    }

    public void ReleaseTopCanvasScreenshoter()
    {
        topPicture.OrNull()?.Clear();
        topPicture.OrNull()?.Object.Destroy();
        topPicture = null;
    }

    /// <summary>Puts a label that follows something in the lobby where the lobby's own camera sees it.</summary>
    public void AttachBubble(SceneObject bubble) => bubble.SetParent(canvases.Bubbles.Object, keepWorld: true);

    /// <summary>Shows the labels of that layer of the scene, and hides all others.</summary>
    [Given] public void SetActiveBubbleCanvas(string layerName) => canvases.Bubbles.Object.Active = canvases.Bubbles.Object.Layer == Scene.Layer(layerName);

    /// <summary>A rectangle by its name, in the first form on the active canvas whose name contains the other one.</summary>
    [Given]
    public UIRect? GetTransformByNameInActiveCanvas(string formName, string name)
    {
        if (formName == "" || name == "")
            return null;
        var forms = new List<UIForm>();
        canvases.Active.Object.GetAllBelow(forms, inactiveToo: true);
        return forms.Find(form => form.Object.Name.Contains(formName, StringComparison.Ordinal))?.GetTransformByName(name);
    }

    internal void TellModalFormOpened(Type formType) => ModalFormOpened.Tell(formType);

    internal void TellModalFormClosed(Type formType) => ModalFormClosed.Tell(formType);

    static UIFormManager Make()
    {
        Singletons.Add(static () => instance = null);
        return instance = new UIFormManager();
    }
}
