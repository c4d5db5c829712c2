/*
 * Offers one button for each supported language and tells which was tapped. The buttons are made
 * when the popup is first enabled and then kept; each later enabling only settles which can be
 * pressed. ContentString carries the locale, both for the click and for the comparison with the
 * current one.
 */
namespace Vantorel;

/// <summary>The languages that there are, in a bubble.</summary>
public sealed class UILanguageSelectContentWidget : UIUniversalPopupContent
{
    /// <summary>Tells the code of the language.</summary>
    public readonly UIAction<string> languageSelectEvent = new();

    /// <summary>What the buttons are copies of.</summary>
    public UISelectableItem button = null!;

    readonly List<UISelectableItem> buttons = [];

    // Called by the buttons
    public void OnLanguageClick(UISelectableItem chosen) => InvokeUIAction(languageSelectEvent, chosen.ContentString!);

    protected override void OnEnabled()
    {
        if (buttons.Count == 0)
            InitSupportedLanguages();
        foreach (var one in buttons)
            one.interactable = one.ContentString != RulesContext.Client.Config.CurrentLocale;
    }

    void InitSupportedLanguages()
    {
        foreach (var locale in LanguageSelectItem.SupportedLanguages)
        {
            // The first language takes the template itself, so three languages need two copies.
            // Copies are made from a button already filled in, which is why text, code and flag
            // are set on each.
            var one = buttons.Count == 0 ? button : button.Object.Copy(Object).Get<UISelectableItem>()!;
            (one.ContentString, one.Text) = (locale, LanguageSelectItem.NameOf(locale));
            one.LeftTopSmallImage!.Object.Active = FormUtility.SetImageFromAtlas(one.LeftTopSmallImage, locale);
            buttons.Add(one);
            one.Object.Active = true;
        }
    }
}
