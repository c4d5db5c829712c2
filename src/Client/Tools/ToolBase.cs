using System.Numerics;
using Lua;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// The controller of one screen or dialog. It owns its forms through proxies, hears their events, and may have one child, the screen
/// in front of it. To open one: make it, and give it to <see cref="Open"/>.
/// </summary>
public abstract class ToolBase
{
    /// <summary>While a purchase runs, while a popup must be answered or a scene moves on, the back key does nothing.</summary>
    public bool IgnoreAndroidBackButton;

    readonly ToolForms forms;
    readonly Dictionary<Type, object> companions = [];
    readonly Subscriptions news = new();
    int openedIn;

    protected ToolBase(MapView? view)
    {
        forms = new(this);
        wzLog.Debug(this, $"Tool {GetType().Name} Created");
        View = view;
    }

    /// <summary>The scene that the tool belongs to; the application's own tools have none.</summary>
    public MapView? View { get; private set; }

    public ToolBase? ChildTool { get; private set; }
    public ToolBase? ParentTool { get; private set; }

    /// <summary>It is being taken down, or has been: nothing is begun on it any more.</summary>
    public bool IsDestroying { get; private set; }

    // What each tool is made of. Most tools declare their forms in the constructor, and need nothing else of this.

    /// <summary>The tool has a form of that class: it is made when the world allows it, set up whenever that is due, and shown.</summary>
    /// <param name="setup">Fills the form and subscribes to its events.</param>
    /// <param name="modal">Whether it covers everything below it.</param>
    /// <param name="canvasName">One of the names that <see cref="UIFormManager"/> knows, or a tag; nothing for the active canvas.</param>
    /// <param name="shown">Off for forms that <see cref="ShowUIForm"/> shows later.</param>
    protected void HasForm<T>(Action<T>? setup = null, bool modal = false, string canvasName = "", bool shown = true) where T : UIForm =>
        HasForm(setup, modal, canvasName, shown, content: null);

    void HasForm<T>(Action<T>? setup, bool modal, string canvasName, bool shown, Type? content) where T : UIForm =>
        forms.Declare(new(typeof(T), (proxy, _) =>
        {
            if (proxy.GetFormInstance<T>() is { } form)
                setup?.Invoke(form);
        }, modal, canvasName, shown, content));

    /// <summary>
    /// The tool shows a widget of that class in the window that most screens share. The template of the widget says how the window looks.
    /// </summary>
    /// <param name="setup">Fills the widget and subscribes to events, those of the window too.</param>
    protected void HasWindow<T>(Action<T, UIFormUniversal> setup) where T : UIWindowContent => HasWindow(window => window.Contents.Get<T>()?.Window, setup);

    /// <summary>The same for a window whose look depends on more.</summary>
    protected void HasWindow<T>(UWData look, Action<T, UIFormUniversal> setup) where T : UIBase => HasWindow(_ => look, setup);

    /// <summary>Makes the proxy of the form of that class, if it is one of the tool's, sets it up and shows it.</summary>
    public virtual void AddForm(string name) => forms.AddDeclared(name);

    public virtual void AddAllForms() => forms.AddAllDeclared();

    /// <summary>Ends all forms, each with its motion.</summary>
    public virtual void RemoveAllForms() => forms.CloseAll();

    /// <summary>Subscribes to what the tool listens to beside its forms.</summary>
    public virtual void Initialize() { }

    public virtual void UnsubscribeToEvents() { }

    /// <summary>What the tool needs to know to be made again after a battle.</summary>
    public virtual object? Save() => null;

    /// <summary>Forms that come with another one, whenever the world allows that: its name, then theirs.</summary>
    public Dictionary<string, string> SameFormsMapping { get; } = [];

    /// <summary>Whether the player's world decides which of the tool's forms there are.</summary>
    public virtual bool CheckFormsInModel() => true;

    /// <summary>Whether the present forms already fit what the world allows, so that they need not be made anew.</summary>
    public virtual bool CheckFormsInTool(JsonMap? allowedForms) => false;

    // Its life

    public virtual void SetupTool()
    {
        AllowForms();
        Initialize();
        // What finds nothing to show has gone already.
        if (!IsDestroying)
            SubscribeToAllowEvents();
    }

    /// <summary>Takes the tool down, and all in front of it before.</summary>
    public virtual void Destroy(bool stopAllJobs = false)
    {
        if (IsDestroying || !App.isInstantinated || App.get.isQuit)
            return;
        wzLog.Debug(this, $"Tool {GetType().Name} is destroying");
        IsDestroying = true;
        End();
        ParentTool?.OnBeforeChildRemoved(this);
        RemoveChildTool(stopAllJobs);
        UnsubscribeToEvents();
        news.Dispose();
        UnsubscribeAllFormsSubscribtions();
        RemoveAllForms();
        UnsubscribeToAllowEvents();
        ParentTool?.ChildTool = null;
        ParentTool?.OnChildRemoved();
        Ended();
    }

    /// <summary>The last thing that the tool does with its forms and children still there. It comes once.</summary>
    protected virtual void End() { }

    /// <summary>The tool has gone. Whoever waited for that may open another one at once. It comes once, too.</summary>
    protected virtual void Ended() { }

    /// <summary>Puts a screen in front of this one, where nothing may be yet.</summary>
    public T Open<T>(T next) where T : ToolBase
    {
        // Who presses twice does so before anything covers this screen, and the later press holds. Once something does, no press may come through.
        if (ChildTool is { StandsThere: true } front && front.openedIn < Clock.Frame)
            wzLog.Error(this, $"{next.GetType().Name} opens over {front.GetType().Name}");
        return OpenInstead(next);
    }

    /// <summary>The same in place of whatever is in front.</summary>
    public T OpenInstead<T>(T next) where T : ToolBase
    {
        // What a press in a bubble has led to comes first, and may end this screen.
        App.get.LeaveCovered();
        if (MayOpen)
        {
            next.openedIn = Clock.Frame;
            next.SetupTool();
            AddChildTool(next);
        }
        else
        {
            wzLog.Debug(this, $"{next.GetType().Name} is refused");
            next.Destroy();
        }
        return next;
    }

    /// <summary>A screen that goes opens no other.</summary>
    protected virtual bool MayOpen => !IsDestroying;

    /// <summary>Makes a screen that is set up the child; the one that was there is destroyed.</summary>
    public virtual void AddChildTool(ToolBase next)
    {
        if (next.IsDestroying)
            return;
        RemoveChildTool();
        // A question that went without an answer may have ended whoever asked it.
        if (IsDestroying)
        {
            next.Destroy();
            return;
        }
        ChildTool = next;
        next.ParentTool = this;
    }

    public virtual void RemoveChildTool(bool stopAllJobs = false)
    {
        ChildTool?.Destroy(stopAllJobs);
        ChildTool = null;
    }

    public virtual void OnBeforeChildRemoved(ToolBase child) { }

    public virtual void OnChildRemoved() { }

    /// <summary>The screen in front of all others.</summary>
    public ToolBase GetLatestChildOrOurself() => ChildTool?.GetLatestChildOrOurself() ?? this;

    /// <summary>The first tool of that class, from this one on to the front.</summary>
    public T? FindToolInHierarchy<T>() where T : ToolBase => this as T ?? ChildTool?.FindToolInHierarchy<T>();

    /// <summary>The first tool of that class, from this one on to the back.</summary>
    public T? FindParentToolInHierarchy<T>() where T : ToolBase => this as T ?? ParentTool?.FindParentToolInHierarchy<T>();

    public T? GetToolView<T>() where T : MapView => View as T;

    public void ResetView() => View = null;

    /// <summary>Whether the screen in front wants the back key to do nothing.</summary>
    public bool CheckIgnoreAndroidBackButton() => GetLatestChildOrOurself().IgnoreAndroidBackButton;

    /// <summary>The player sees one of its forms whole.</summary>
    public bool StandsThere => forms.StandThere;

    // Its forms. Each operation does nothing for a form that the tool does not have.

    /// <summary>Keeps a proxy under the name of its form's class.</summary>
    public void AddFormProxy(UIFormProxy proxy) => forms.Add(proxy);

    public UIFormProxy? GetFormProxy<T>() where T : UIForm => forms.Proxy(typeof(T).Name);

    public UIFormProxy? GetFormProxy(string formName) => forms.Proxy(formName);

    /// <summary>The form itself; null until it exists.</summary>
    public T? GetForm<T>() where T : UIForm => GetFormProxy<T>()?.GetFormInstance<T>();

    public void ShowUIForm<T>(string canvasName = "") where T : UIForm => GetFormProxy<T>()?.ShowOrHide(true, canvasName);

    /// <summary>Hides the form; it can be shown again.</summary>
    public void CloseUIForm<T>() where T : UIForm => GetFormProxy<T>()?.ShowOrHide(false);

    public void CloseUIForms() => forms.HideAll();

    /// <summary>Ends the form for good.</summary>
    public void CloseFormProxy<T>(bool immediate = false) where T : UIForm => GetFormProxy<T>()?.Close(immediate);

    public void SetupUIForm<T>(Action<UIFormProxy, UIEventArgs?> setupCallback, UIEventArgs? args = null, bool setupSkipFrame = false) where T : UIForm =>
        GetFormProxy<T>()?.Setup(setupCallback, args, setupSkipFrame);

    [Given]
    public void SetupUIFormAndSetModal<T>(Action<UIFormProxy, UIEventArgs?> setupCallback, UIEventArgs? args = null,
        bool modal = false, bool setupSkipFrame = false) where T : UIForm
    {
        if (GetFormProxy<T>() is not { } proxy)
        {
            wzLog.Warn(this, "Proxy form is null");
            return;
        }
        proxy.Setup(setupCallback, args, setupSkipFrame);
        proxy.SetupForm(modal);
    }

    /// <summary>Answers with the form as soon as it exists.</summary>
    public void GetUIForm<T>(Action<T> result, bool setupSkipFrame = false) where T : UIForm =>
        SetupUIForm<T>((proxy, _) =>
        {
            if (proxy.GetFormInstance<T>() is { } form)
                result(form);
        }, setupSkipFrame: setupSkipFrame);

    /// <summary>Hears an event of a form until the form is made anew or the tool is destroyed. A tool hears each slot once.</summary>
    public void Subscribe(UIBase.UIAction e, Action<UIEventArgs> handler)
    {
        if (!IsDestroying)
            forms.Subscribe(null, e, handler);
    }

    /// <summary>The same for a slot whose event carries a value.</summary>
    public void Subscribe<T>(UIBase.UIAction<T> e, Action<T> handler) => Subscribe((UIBase.UIAction)e, args => handler(UIBase.UIAction<T>.ValueIn(args)));

    /// <summary>The same for whoever needs to know nothing more.</summary>
    public void Subscribe(UIBase.UIAction e, Action handler) => Subscribe(e, _ => handler());

    /// <summary>The same for a slot that the rows of a page share.</summary>
    public void Subscribe<T>(UIBase page, UIBase.UIAction<T> rows, Action<T> handler)
    {
        if (!IsDestroying)
            forms.Subscribe(page, rows, args => handler(UIBase.UIAction<T>.ValueIn(args)));
    }

    public virtual void Unsubscribe(UIBase.UIAction e) => forms.Unsubscribe(e);

    public virtual void UnsubscribeAllFormsSubscribtions() => forms.UnsubscribeAll();

    /// <summary>Hears a view or a service until the tool is destroyed. The place for it is <see cref="Initialize"/>.</summary>
    public void Subscribe(News what, Action handler)
    {
        if (!IsDestroying)
            news.Add(what, handler);
    }

    /// <inheritdoc cref="Subscribe(News, Action)"/>
    public void Subscribe<T>(News<T> what, Action<T> handler)
    {
        if (!IsDestroying)
            news.Add(what, handler);
    }

    /// <summary>The same for an event of another kind: what begins it, and what ends it.</summary>
    public void Subscribe(Action begin, Action end)
    {
        if (!IsDestroying)
            news.Add(begin, end);
    }

    /// <summary>Makes the forms that the player's world allows, instead of those that there are.</summary>
    public void AllowForms()
    {
        if (!IsDestroying)
            forms.Allow();
    }

    /// <summary>Makes the forms anew whenever the world allows others.</summary>
    public virtual void SubscribeToAllowEvents() => RulesContext.Client.Processor.ActionFilter.FilterCallback += AllowForms;

    public void UnsubscribeToAllowEvents() => RulesContext.Client.Processor.ActionFilter.FilterCallback -= AllowForms;

    // What it tells the player

    [LuaMember] public void ShowMessage(string msg, MessageDetailsType type = MessageDetailsType.Normal) => App.get.ShowMessage(msg, type);

    public void ShowMessage<T>(Action<T> setup) where T : UIMessage => App.get.ShowMessage(setup);

    public void ShowMessage<T>(Action<T> setup, float delay) where T : UIMessage => App.get.ShowMessage(setup, delay);

    public void ShowMessage<T>(Action<T> setup, Vector2 screen_position) where T : UIMessage => App.get.ShowMessage(setup, screen_position);

    [LuaMember] public void ClearAllMessages() => App.get.ClearAllMessages();

    /// <summary>Shows a bubble beside something, with the content of class T filled by the callback. It ends when a screen opens.</summary>
    /// <param name="pivot">Where the arrow stands along its side, from 0 at the left or bottom to 1.</param>
    public void ShowUniversalPopup<T>(Action<T>? setup_cb, UIUniversalPopupWidget.ArrowPosition arrowPosition, UIRect startPosition, float pivot = 0.5f,
        Action<UIUniversalPopupWidget>? popupHiddenCallback = null) where T : UIUniversalPopupContent
    {
        // Another finger may have been quicker by a hair.
        if (ChildTool == null)
            App.get.ShowUniversalPopup(setup_cb, arrowPosition, startPosition, pivot, popupHiddenCallback);
    }

    public void HideUniversalPopup(Action<UIUniversalPopupWidget>? popupHiddenCallback = null) => App.get.HideUniversalPopup(popupHiddenCallback);

    /// <summary>Covers everything while the world is fetched anew.</summary>
    [Given] public void ShowLoading() => App.get.SetBlurScreen(GlobalConstants.LoadingTextStrings.Loading, disableCurrentView: true, showButton: false);

    /// <summary>Asks the player one thing, in front of this screen. Callbacks run before the box is gone.</summary>
    /// <param name="setup">Fills the box, at least by <see cref="UIFormMessageBox.SetMessage"/>.</param>
    /// <param name="no">Hears of every end without a yes, also when the box goes with the screen below.</param>
    /// <param name="destroyOnYes">Off when this tool closes the box itself, after what a yes has set going.</param>
    public MessageBoxTool AddMessageBoxTool(Action<UIFormMessageBox> setup, Action<UIEventArgs>? yes = null, Action<UIEventArgs>? no = null,
        Action<UIEventArgs>? close = null, bool modal = true, bool destroyOnYes = true, string canvasName = "")
    {
        return OpenInstead(new MessageBoxTool(View, modal, setup, yes, no, close, destroyOnYes, canvasName));
    }

    /// <summary>Shows a window that stays until this tool closes it. Without all three texts there is none.</summary>
    [Given]
    public void SetupMessageBoxNoButtons(string title, string message, string button)
    {
        if (title == "" || message == "" || button == "")
            return;
        AddMessageBoxTool(box =>
        {
            box.SetMessage(UIFormMessageBox.ButtonsSetup.NoButtons, title, message);
            box.SetupButtonsTexts(button, "");
        });
    }

    // What it shows in the window that most screens share

    /// <summary>The widget of that class in the window, made when there is none yet; null without a template for it.</summary>
    public void GetInvariantContentObject<T>(Action<T?, UIFormUniversal?> callback) where T : UIBase =>
        GetUIForm<UIFormUniversal>(window =>
        {
            var content = window.Contents.Get<T>();
            callback(content, content == null ? null : window);
        });

    /// <summary>Shows the widget of that class, and hides all others. There is none as long as nobody has asked for it.</summary>
    [Given]
    public void SwitchInvariantContentObject<T>(Action<T?>? callback = null) where T : UIBase =>
        GetUIForm<UIFormUniversal>(window =>
        {
            if (window.Data == null)
                callback?.Invoke(null);
            else
                window.Contents.Switch(callback);
        });

    // Commands

    /// <summary>Runs a command if the rules allow it. Otherwise the player may read why not.</summary>
    public bool ExecuteAction(ActionBase? action, bool showMessage)
    {
        if (action == null)
            return false;
        var isDone = action.ExecuteAction(showMessage: false);
        if (!isDone && showMessage)
            ShowMessage(action.Result);
        return isDone;
    }

    // What single families of screens offer to all tools, they add as extensions of this class

    /// <summary>What such a family keeps for this tool, made when it is first asked for.</summary>
    public T Companion<T>(Func<ToolBase, T> make) where T : class
    {
        if (!companions.TryGetValue(typeof(T), out var known))
            companions[typeof(T)] = known = make(this);
        return (T)known;
    }

    void HasWindow<T>(Func<UIFormUniversal, UWData?> look, Action<T, UIFormUniversal> setup) where T : UIBase =>
        HasForm<UIFormUniversal>(window =>
        {
            window.SetupForInvariantContent(look(window));
            if (window.Contents.Get<T>() is not { } content)
                return;
            window.Contents.Switch<T>();
            setup(content, window);
            // Unless the screen has heard them itself
            Subscribe(window.BackButtonClickedEvent, () => Destroy());
            Subscribe(window.CloseEvent, instantly =>
            {
                if (instantly)
                    CloseFormProxy<UIFormUniversal>(immediate: true);
                Destroy();
            });
        }, modal: true, canvasName: "", shown: true, content: typeof(T));
}
