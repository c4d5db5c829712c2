namespace Vantorel.Tests;

/// <summary>A test of the interface, in a program that has just been started.</summary>
public abstract class FormTest : EngineTest
{
    protected FormTest()
    {
        Services.Start();
        App.Create();
    }
}
