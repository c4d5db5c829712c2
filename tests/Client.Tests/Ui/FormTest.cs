using Vantorel.Engine;

namespace Vantorel.Tests;

/// <summary>A test of the interface, in a program that has just been started. What players do reaches it as pointer events.</summary>
public abstract class FormTest : EngineTest
{
    // Longer than any form takes to come or go.
    const int Settling = 42;

    protected FormTest()
    {
        // Another test may have left another size.
        Window.Resize(640, 960);
        Services.StartWithContent();
        App.Create();
        Frames(1);
    }

    /// <summary>Lets everything that moves arrive.</summary>
    protected static void Settle() => Frames(Settling, 1 / 60.0);

    /// <summary>Presses a key, and lets go.</summary>
    protected static void Strike(Key key)
    {
        Feed(InputEvent.Press(key), InputEvent.Release(key));
        Frames(2);
    }

    /// <summary>The form of that class that can be seen.</summary>
    protected static T? Shown<T>() where T : UIForm => Scene.First<T>();

    /// <summary>Opens a form alone.</summary>
    protected static T Open<T>() where T : UIForm
    {
        new Opener<T>().SetupTool();
        Frames(2);
        return Shown<T>()!;
    }

    protected sealed class EmptyTool() : ToolBase(null);

    sealed class Opener<T> : ToolBase where T : UIForm
    {
        public Opener() : base(null) => HasForm<T>();

        public override bool CheckFormsInModel() => false;
    }
}
