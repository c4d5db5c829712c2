using Vantorel.Engine;

namespace Vantorel;

/// <summary>The player holds a card in the hand to read about it.</summary>
sealed class TrainingHold() : TrainingShot("hold")
{
    protected override void Begin()
    {
        DebugTool.AUTOPLAY = false;
        Input.Feed(InputEvent.Press(Scene.First<UIFormDeployVorrak>()!.Card2.rectTransform.MiddleOnScreen()));
    }
}
