using Vantorel.Engine;
using Words = Vantorel.GlobalConstants.FormSettingsConstants;

namespace Vantorel;

/// <summary>A number that the game chooses by itself, until the player takes it in hand.</summary>
public sealed class UIModeSlider : UIBase
{
    public readonly UIAction TypeChangeEvent = new();

    /// <summary>The player has chosen another number.</summary>
    public readonly UIAction<int> ValueChanged = new();

    public UISelectableItem TypeButton = null!;
    public Slider Line = null!;
    public SceneObject Handle = null!;
    public WzText CurrentValueText = null!;

    bool isManual, isTold;

    public void SetRange(int least, int most)
    {
        isTold = true;
        (Line.Min, Line.Max) = (least, most);
        isTold = false;
    }

    public void ShowMode(bool manual)
    {
        isManual = manual;
        TypeButton.Text = manual ? Words.ManualText : Words.AutoText;
        Line.Interactable = Handle.Active = manual;
    }

    /// <summary>Shows a number without telling anybody of it.</summary>
    public void ShowValue(int value, string text)
    {
        isTold = true;
        Line.Value = value;
        isTold = false;
        CurrentValueText.text = text;
    }

    // Called by the slider
    public void SliderValueChanged(float value)
    {
        if (isManual && !isTold)
            InvokeUIAction(ValueChanged, (int)MathF.Floor(value));
    }
}
