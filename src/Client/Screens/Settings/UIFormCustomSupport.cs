/*
 * Collects an address and a description, and lets them be sent only when both fit their masks.
 * SetupForm brings limits and masks; after that the fields call ControlApplyButtonEnabledByMasks
 * to switch the button, and OnComplete to send from the keyboard. The form only raises its two
 * events, and whoever subscribes does the rest.
 */
using System.Text.RegularExpressions;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>An address to answer to, and what has happened.</summary>
public sealed class UIFormCustomSupport : UIForm
{
    /// <summary>
    /// A match that takes longer throws RegexMatchTimeoutException instead of holding up the
    /// screen.
    /// </summary>
    const int LongestMaskMilliseconds = 50;
    const float MobileUpAlignmentFormDefaultPositionY = -30;

    public readonly UIAction OnApplyCallback = new();
    public readonly UIAction OnCancelCallback = new();

    public UIRect Window = null!;
    public InputProxy MailAddressInput = null!;
    public InputProxy DescriptionInput = null!;
    public UISelectableItem ApplyButton = null!;

    /// <summary>
    /// Before SetupForm these are 0 and null, which means no limits and no conditions.
    /// </summary>
    int longestAddress, longestDescription;
    Regex? addressMask, descriptionMask;

    /// <param name="firstInputFieldMaxSymbolsCount">Of the address; 0 or less sets no limit.</param>
    /// <param name="firstInputFieldApplyButtonEnabledMask">What the address must look like, as a regular expression; nothing lets all pass.</param>
    public void SetupForm(int firstInputFieldMaxSymbolsCount, int secondInputFieldMaxSymbolsCount,
        string firstInputFieldApplyButtonEnabledMask, string secondInputFieldApplyButtonEnabledMask)
    {
        (longestAddress, longestDescription) = (firstInputFieldMaxSymbolsCount, secondInputFieldMaxSymbolsCount);
        (addressMask, descriptionMask) = (Mask(firstInputFieldApplyButtonEnabledMask), Mask(secondInputFieldApplyButtonEnabledMask));
        // Sets the button at once, so that it is right before anything is typed.
        ControlApplyButtonEnabledByMasks();
    }

    public void SetEnabledToApplyButton(bool enabled) => ApplyButton.interactable = enabled;

    // Called by the fields

    public void ControlApplyButtonEnabledByMasks() =>
        SetEnabledToApplyButton(Fits(addressMask, MailAddressInput.Written) && Fits(descriptionMask, DescriptionInput.Written));

    public void OnComplete(InputCompleted input)
    {
        // Finishing a field sends the form only where a real keyboard is used, and only if the
        // button could be pressed too.
        if (!input.Cancelled && ApplyButton.interactable && InputProxy.GetInputType() == InputProxy.InputType.StandaloneOrEditorOrWeb)
            InvokeUIAction(OnApplyCallback);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        // The limits are read at each call, so those SetupForm brings later still count.
        MailAddressInput.InputOwnerTextControlEvent += text => TypedText.Fit(text, longestAddress);
        DescriptionInput.InputOwnerTextControlEvent += text => TypedText.Fit(text, longestDescription);
        // The keyboard on the screen must not cover it.
        if (InputProxy.GetInputType() != InputProxy.InputType.Mobile)
            return;
        // Pins the window by its top centre, 30 units below the upper edge.
        Window.AnchorMin = Window.AnchorMax = Window.Pivot = new(0.5f, 1);
        Window.AnchoredPosition = new(0, MobileUpAlignmentFormDefaultPositionY);
    }

    static Regex? Mask(string expression) => expression == "" ? null : new(expression, RegexOptions.None, TimeSpan.FromMilliseconds(LongestMaskMilliseconds));

    /// <summary>
    /// Without a mask even an empty text passes; with one, an empty text fails whatever the
    /// expression says. IsMatch looks anywhere in the text, so "@" accepts "a@b"; use ^ and $ to
    /// test the whole.
    /// </summary>
    static bool Fits(Regex? mask, string text) => mask == null || text != "" && mask.IsMatch(text);
}
