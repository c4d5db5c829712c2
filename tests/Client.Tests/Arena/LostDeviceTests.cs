/*
 * Checks that LostDeviceCheckerMgr raises its two events once each, first for a marked suspicion,
 * then for a loss.
 */
namespace Vantorel.Tests;

public sealed class LostDeviceTests() : WindowTest(64, 64)
{
    [Fact]
    public void A_loss_and_a_suspicion_are_each_told_once()
    {
        Services.Start();
        var checker = LostDeviceCheckerMgr.instance;
        var (losses, suspicions) = (0, 0);
        checker.RestoreAfterLostDevice.Subscribe(() => losses++);
        checker.RestoreAfterMarkedCouldBeLostDevice.Subscribe(() => suspicions++);
        checker.Start();
        checker.MarkWhatCouldBeLostDevice();
        Frames(70);
        Assert.Equal((0, 1), (losses, suspicions));

        checker.Checker!.Dispose();
        Frames(130);
        // The counters run on, so the second 1 shows that the loss raised no further suspicion.
        Assert.Equal((1, 1, true), (losses, suspicions, checker.RenderTextureIsCreated()));
    }
}
