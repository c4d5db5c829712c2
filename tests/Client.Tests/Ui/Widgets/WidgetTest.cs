/*
 * Gives widget tests a page with sample widgets and a finger to touch them with. The constructor
 * copies the page under the main canvas and runs two frames, so derived constructors can already
 * call Find. Press, Slide and Release feed one touch event and run one frame; Click joins the
 * first and the last.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vantorel.Tests;

/// <summary>Widgets on a screen, touched as a player touches them.</summary>
public abstract class WidgetTest : FormTest
{
    protected const double Step = 0.02;

    protected WidgetTest()
    {
        Page = Resources.Load<SceneObject>("KitStage")!.Copy(Scene.Tagged(UIFormManager.MAIN_CANVAS));
        Page.Active = true;
        Frames(2, Step);
    }

    /// <summary>One of each: "Button", "Item", "Counter", "Bar", "Popup" and "Hint".</summary>
    protected SceneObject Page { get; }

    protected T Find<T>(string name) where T : class => Page.Childrens().First(one => one.Name == name).Get<T>()!;

    /// <summary>
    /// The quotient is rounded to whole frames: 0.5 seconds make 25, and 0.01 makes none.
    /// </summary>
    protected static void Run(double seconds) => Frames((int)Math.Round(seconds / Step), Step);

    protected static void Press(Component widget)
    {
        Input.Feed(InputEvent.TouchBegan(0, PlaceOf(widget)));
        Run(Step);
    }

    protected static void Slide(Vector2 to)
    {
        Input.Feed(InputEvent.TouchMoved(0, to));
        Run(Step);
    }

    /// <summary>
    /// The place is worked out anew, so a widget that moved since Press is still hit.
    /// </summary>
    protected static void Release(Component widget)
    {
        Input.Feed(InputEvent.TouchEnded(0, PlaceOf(widget)));
        Run(Step);
    }

    protected static void Click(Component widget)
    {
        Press(widget);
        Release(widget);
    }

    protected static Vector2 PlaceOf(Component widget) => PlaceOf(widget.Object);
}

/// <summary>Notes what is sent up the tree.</summary>
public sealed class Listener : Component
{
    public List<string> Heard { get; } = [];

    public void Clicked(Component by) => Heard.Add("clicked " + by.GetType().Name);

    public void Finished(Component by) => Heard.Add("finished");
}
