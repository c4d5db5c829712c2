using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>The result of a real battle, which a tester's switch ends at once with everything on the screen.</summary>
public sealed class ResultToolTests : PlayedBattleTest
{
    [Fact]
    public void A_victory_in_training_is_remembered_but_asks_for_no_review_and_offers_no_sharing()
    {
        DebugTool.ShowFormBattleResultOnBattleStart = true;
        Until(() => App.get.VorrakMapView is { BattleStarted: true });
        AskForReviewSupport.SetJustFromBattleAndWonFlag();
        Until(() => Scene.First<UIFormVorrakBattleResult>() is { BottomButtonsContentAlphaGroup.Interactable: true }, 0.1);
        var form = Scene.First<UIFormVorrakBattleResult>()!;
        Assert.Equal((UIFormVorrakBattleResult.BattleResult.Won, false), (MapView.BattleResult, AskForReviewSupport.JustFromBattleAndWon));
        Assert.Equal((3, false), (form.RewardItems.Count(item => item.Works), form.ShareReplayButton.Works));

        // A star is solid in its middle, and has nothing around it.
        Gpu.Muted = false;
        Frames(1);
        Gpu.Muted = true;
        var star = (RenderTexture)form.StarsController.BottomStars[0].View.Object.Get<RawImage>()!.Texture!;
        var pixels = star.ReadPixels();
        Assert.Equal((255, 0), (pixels[(star.Height / 2 * star.Width + star.Width / 2) * 4 + 3], pixels[3]));

        // The arena is not drawn behind the night sky, but the next battle must be.
        Assert.Equal(1, VorrakCamera.get.OrthoCamera.Hidden);
        Screen.RemoveChildTool();
        Frames(3);
        Assert.Equal(0, VorrakCamera.get.OrthoCamera.Hidden);
    }
}
