using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// The canvases that forms lie on. Each modal form has one of its own; all that lie under the topmost modal form are covered: they
/// rest until it closes.
/// </summary>
public sealed class FormCanvases
{
    const string FormCanvas = "FormCanvas";
    const string BubblesCanvas = "BubblesCanvas";
    const int MainOrder = 0;
    const int ModalOrder = 100;
    const int TopOrder = 1000;

    readonly Canvas main;
    readonly List<Canvas> covered = [];
    int made;

    public FormCanvases()
    {
        Active = main = Make(MainOrder, UICamera.get.Camera);
        main.Name = main.Object.Tag = UIFormManager.MAIN_CANVAS;
        Top = Make(TopOrder, TopCamera.get.topCamera);
        Top.Name = UIFormManager.TOP_CANVAS;
    }

    /// <summary>Where forms go that name no canvas: the main one, or that of the topmost modal form.</summary>
    public Canvas Active { get; private set; }

    /// <summary>Over all others, modal ones too.</summary>
    public Canvas Top { get; }

    /// <summary>Stands in the scene, for labels that follow things there. It comes with the first of them.</summary>
    public Canvas Bubbles => field ??= ArenaObjectsPool.get.request_object(BubblesCanvas)!.Get<Canvas>()!;

    /// <summary>The most recently covered one last.</summary>
    public IReadOnlyList<Canvas> Covered => covered;

    /// <summary>A canvas by its name, or by the tag that it has in the scene; null when there is none.</summary>
    public Canvas? Named(string name)
    {
        if (name == "")
            return Active;
        if (name == UIFormManager.MAIN_CANVAS)
            return main;
        if (name == UIFormManager.TOP_CANVAS)
            return Top;
        var found = Scene.Tagged(name)?.Get<Canvas>();
        if (found == null)
            wzLog.Warn(this, "Canvas is null");
        return found;
    }

    /// <summary>Makes the canvas of a modal form. The one below goes on until <see cref="RestCovered"/>, so that a picture of it can be taken.</summary>
    public Canvas Cover()
    {
        covered.Add(Active);
        return Active = Make(ModalOrder, UICamera.get.Camera);
    }

    public void RestCovered()
    {
        foreach (var canvas in covered)
            Switch(canvas, on: false);
    }

    /// <summary>Puts a form in front of all that lie on the canvas.</summary>
    public void Lay(SceneObject form, Canvas canvas)
    {
        // A picture on the main or the top canvas comes and goes while forms stay.
        if (canvas != main && canvas != Top && canvas.Object.GetBelow<UIScreenshoter>() is { } picture)
            picture.PutForm(form);
        else
            form.SetParent(canvas.Object, keepWorld: false);
    }

    /// <summary>Ends the canvas of a modal form. If it was the topmost one, the canvas below wakes.</summary>
    public void GiveUp(Canvas canvas)
    {
        var below = canvas == Active ? covered[^1] : covered[covered.IndexOf(canvas) - 1];
        if (canvas != Active)
            covered.Remove(canvas);
        else
        {
            Active = below;
            covered.RemoveAt(covered.Count - 1);
            Switch(Active, on: true);
        }
        var picture = canvas.Object.GetBelow<UIScreenshoter>();
        // What else was shown there lives until its own proxy ends it.
        foreach (var form in canvas.Object.Children.Concat(picture?.Object.Children ?? []).Where(one => one.Alive() && one.Get<UIForm>() != null).ToArray())
            Lay(form, below);
        picture?.Clear();
        canvas.Object.Destroy();
    }

    Canvas Make(int order, Camera camera)
    {
        var canvas = ArenaObjectsPool.get.request_object(FormCanvas)!.Get<Canvas>()!;
        canvas.Name = $"Canvas {++made}";
        (canvas.Order, canvas.Camera) = (order, camera);
        return canvas;
    }

    static void Switch(Canvas canvas, bool on)
    {
        if (canvas.Enabled == on)
            return;
        canvas.Enabled = on;
        var forms = new List<UIForm>();
        canvas.Object.GetAllBelow(forms);
        foreach (var form in forms)
            form.OnFormCanvasEnableChanged(on);
    }
}
