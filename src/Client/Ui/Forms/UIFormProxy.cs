using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Stands for one form of one tool, from before the form exists until after it is gone: takes the work that is to be done on the form, makes it when it
/// is first shown, and lets it appear and go.
/// </summary>
public sealed class UIFormProxy(Type formType, FormPlacing placing)
{
    readonly Queue<UISetupEvent> sameFrame = [];
    readonly Queue<UISetupEvent> laterFrames = [];
    UIForm? form;
    ModalCanvas? modalCanvas;
    Job? setupJob;
    Job? hideJob;
    bool modal;
    bool closed;

    public enum ProxyStatus
    {
        proxyNew = 0,
        proxyCreated = 1,
        waitingForForm = 2,
        formFilled = 3,
        formHidden = 4,
        waitingForHide = 5,
        waitingForClose = 6,
        formDestroyed = 7,
    }

    /// <summary>Raised when the form has gone, for now or for good.</summary>
    public News<UIFormProxy> HideFormCompleted { get; } = new();

    public ProxyStatus StatusState { get; private set; }

    public Type FormType => formType;

    /// <summary>The widget that a form of a general kind will hold.</summary>
    public Type? Content { get; init; }

    /// <summary>The form; null as long as there is none.</summary>
    public UIForm? FormInstance => form.OrNull();

    public T? GetFormInstance<T>() where T : class => FormInstance as T;

    /// <summary>Has this done as soon as the form exists: at once, or in a later frame, where one such piece of work is done in each.</summary>
    public void Setup(Action<UIFormProxy, UIEventArgs?> setupCallback, UIEventArgs? callbackParams = null, bool skipFrameOnExecution = false)
    {
        (skipFrameOnExecution ? laterFrames : sameFrame).Enqueue(new UISetupEvent(setupCallback, callbackParams));
        RunSetupEvents();
    }

    /// <summary>Says whether the form covers everything below it. It is settled once the form exists.</summary>
    public void SetupForm(bool modal)
    {
        StatusState = ProxyStatus.proxyCreated;
        if (FormInstance == null)
            this.modal = modal;
        RunSetupEvents();
    }

    /// <summary>Makes the form at once, on no canvas yet.</summary>
    [Given]
    public void CreateFormInstant(bool modal)
    {
        SetupForm(modal);
        if (FormInstance != null || closed)
            return;
        form = placing.Create(formType);
        RunSetupEvents();
    }

    /// <param name="canvasName">One of the names that <see cref="UIFormManager"/> knows, or a tag; nothing for the active canvas.</param>
    /// <param name="beforeFormCreatedCallback">Called for modal forms, when everything below is covered.</param>
    /// <param name="afterFormCreatedCallback">Called before the form is set up.</param>
    public void ShowOrHide(bool show, string canvasName = "", Action? beforeFormCreatedCallback = null, Action<UIForm>? afterFormCreatedCallback = null)
    {
        if (show)
            Show(canvasName, beforeFormCreatedCallback, afterFormCreatedCallback);
        else if (modal)
            wzLog.Error(this, "Attempting to hide modal form " + formType.Name);
        else
            BeginHide();
    }

    /// <summary>Ends the form for good, with its motion unless that is not wanted.</summary>
    public void Close(bool immediately = false)
    {
        if (closed)
            return;
        closed = true;
        StatusState = ProxyStatus.waitingForClose;
        JobHelper.kill_job(setupJob);
        sameFrame.Clear();
        laterFrames.Clear();
        if (immediately || FormInstance == null)
        {
            JobHelper.kill_job(hideJob);
            DestroyForm();
        }
        // One that is already going is destroyed when it has gone.
        else if (!JobHelper.is_running(hideJob))
            BeginHide();
    }

    void Show(string canvasName, Action? beforeFormCreated, Action<UIForm>? afterFormCreated)
    {
        if (closed || StatusState is ProxyStatus.waitingForForm or ProxyStatus.formFilled)
            return;
        JobHelper.kill_job(hideJob);
        StatusState = ProxyStatus.waitingForForm;
        if (modal)
            modalCanvas = placing.AttachModal(FormInstance, formType, Content, beforeFormCreated, shown => Fill(shown, afterFormCreated));
        else
            placing.Attach(FormInstance, formType, canvasName, shown => Fill(shown, afterFormCreated));
    }

    void Fill(UIForm? shown, Action<UIForm>? afterFormCreated)
    {
        if (shown == null)
        {
            GiveUpCanvas();
            StatusState = ProxyStatus.proxyCreated;
            return;
        }
        form = shown;
        shown.Object.Active = true;
        afterFormCreated?.Invoke(shown);
        RunSetupEvents();
        // Any of these calls may have hidden or closed it again.
        if (StatusState != ProxyStatus.waitingForForm)
            return;
        shown.BeginShow(modal);
        StatusState = ProxyStatus.formFilled;
        if (modal)
            UIFormManager.Instance.TellModalFormOpened(formType);
    }

    void RunSetupEvents()
    {
        if (closed || FormInstance == null)
            return;
        JobHelper.kill_job(setupJob);
        setupJob = Job.make(Steps());

        IEnumerator<Wait?> Steps()
        {
            while (sameFrame.TryDequeue(out var work))
                work.Call(this);
            while (laterFrames.Count > 0)
            {
                yield return null;
                if (laterFrames.TryDequeue(out var work))
                    work.Call(this);
            }
        }
    }

    void BeginHide()
    {
        StatusState = ProxyStatus.waitingForHide;
        JobHelper.kill_job(hideJob);
        hideJob = Job.make(Steps());

        IEnumerator<Wait?> Steps()
        {
            if (FormInstance is not { } going)
                yield break;
            going.BeginHide(modal);
            while (!going.IsHideState() && !UIFormManager.Instance.FormsGoAtOnce)
                yield return null;
            if (closed)
            {
                if (modal)
                    UIFormManager.Instance.TellModalFormClosed(formType);
                DestroyForm();
                yield break;
            }
            StatusState = ProxyStatus.formHidden;
            going.Object.Active = false;
            HideFormCompleted.Tell(this);
        }
    }

    void DestroyForm()
    {
        FormInstance?.Object.Destroy();
        form = null;
        GiveUpCanvas();
        StatusState = ProxyStatus.formDestroyed;
        HideFormCompleted.Tell(this);
    }

    void GiveUpCanvas()
    {
        modalCanvas?.GiveUp();
        modalCanvas = null;
    }
}
