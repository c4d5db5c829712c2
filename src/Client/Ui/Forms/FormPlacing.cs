using Vantorel.Engine;

namespace Vantorel;

/// <summary>Makes forms from their templates and puts them on their canvases, modal ones over a blurred picture of what was there before.</summary>
public sealed class FormPlacing(FormCanvases canvases)
{
    /// <summary>A new form, on no canvas yet; null when there is no template of that name.</summary>
    public UIForm? Create(Type formType)
    {
        var made = ArenaObjectsPool.get.request_object(formType.Name);
        if (made == null)
        {
            wzLog.Error(this, $"Failed to create form of type {formType.Name}");
            return null;
        }
        var form = made.Get<UIForm>();
        if (form == null)
        {
            wzLog.Error(this, $"Can't find UIForm conponent of form {formType.Name}");
            made.Destroy();
        }
        return form;
    }

    /// <summary>Answers at once. A form that already lies on a canvas stays there.</summary>
    public void Attach(UIForm? form, Type formType, string canvasName, Action<UIForm?> attached)
    {
        if (form is not { Object.Parent: not null })
            form = Put(form ?? Create(formType), canvases.Named(canvasName));
        attached(form);
    }

    /// <summary>
    /// Answers three frames later, or more for a form that has never been shown: first the picture is taken, then the canvases below are covered, then the form
    /// comes. What is returned has to be given up when the form closes, or at any time before.
    /// </summary>
    /// <param name="content">What the form will hold, if that is known.</param>
    public ModalCanvas AttachModal(UIForm? form, Type formType, Type? content, Action? beforeAttached, Action<UIForm?> attached)
    {
        var modal = new ModalCanvas(canvases);
        if (UIScreenshoter.Make(modal.Canvas, blur: true) is { } picture)
            picture.AddAfterScreenshotCallback(Cover);
        else
            Cover();
        return modal;

        IEnumerable<Type> Needed()
        {
            if (form == null)
                yield return formType;
            if (content != null)
                yield return content;
        }

        void Cover()
        {
            canvases.RestCovered();
            beforeAttached?.Invoke();
            modal.Await(Needed(), () => attached(Put(form ?? Create(formType), modal.Canvas)));
        }
    }

    UIForm? Put(UIForm? form, Canvas? canvas)
    {
        if (form != null && canvas != null)
            canvases.Lay(form.Object, canvas);
        return form;
    }
}
