using System.Numerics;
using Vantorel.Engine;

namespace Vantorel.Tests;

/// <summary>A test of the interface, in a program that has just been started. What players do reaches it as pointer events.</summary>
public abstract class FormTest : EngineTest
{
    // Longer than any form takes to come or go.
    const int Settling = 40;

    protected FormTest()
    {
        Services.Start();
        ContentParts.Read().Fill(RulesContext.Client.Config);
        L10N.LocalizeMessagesInTypes(GlobalConstants.TextClasses);
        App.Create();
        Frames(1);
    }

    /// <summary>Lets everything that moves arrive.</summary>
    protected static void Settle() => Frames(Settling, 1 / 60.0);

    /// <summary>The form of that class that can be seen.</summary>
    protected static T? Shown<T>() where T : UIForm => Scene.First<T>();

    internal static void Click(SceneObject widget)
    {
        var at = PlaceOf(widget);
        Feed(InputEvent.Press(at), InputEvent.Release(at));
    }

    /// <summary>Feeds events to the window, one a frame.</summary>
    protected static void Feed(params ReadOnlySpan<InputEvent> events)
    {
        foreach (var e in events)
        {
            Input.Feed(e);
            Frames(1, 1 / 60.0);
        }
    }

    /// <summary>Where its middle is seen, in pixels.</summary>
    internal static Vector2 PlaceOf(SceneObject widget)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        widget.Get<UIRect>()!.Corners(corners);
        var camera = widget.GetAbove<Canvas>()!.Camera!;
        var middle = camera.ToScreen((corners[0] + corners[2]) / 2);
        return new Vector2(middle.X, middle.Y);
    }

    protected sealed class EmptyTool() : ToolBase(null);
}
