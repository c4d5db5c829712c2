/*
 * Checks that the active and top canvases are each tied to their own camera, and that the main
 * canvas is found by its tag.
 */
using Vantorel.Engine;

namespace Vantorel.Tests;

public sealed class FormManagerTests : FormTest
{
    [Fact]
    public void Canvases_stand_before_their_cameras()
    {
        Assert.Equal(UICamera.get.Camera, UIFormManager.Instance.GetActiveCanvas()!.Camera);
        Assert.Equal(TopCamera.get.topCamera, UIFormManager.Instance.GetTopCanvas()!.Camera);
        Assert.Equal("MainCanvas", Scene.Tagged("MainCanvas")!.Name);
    }
}
