/*
 * Shows the languages as rows of a scrolling list, each with flag and name, and among them a row
 * for the translator, which stands for no locale.
 */
using Vantorel.Engine;

namespace Vantorel;

public sealed class UILanguageSelect : UIWindowContent
{
    public readonly UIAction<UILanguageSelectItemWidget> ItemClickEvent = new();
    public UIScrollList Scroll = null!;
}

public sealed class UILanguageSelectItemWidget : UIScrollItem<LanguageSelectItem>
{
    public Image flag = null!;
    public WzText languageText = null!;

    protected override void Show(LanguageSelectItem data)
    {
        // For the translator no picture is looked up. A language whose picture cannot be set shows
        // its name alone.
        flag.Object.Active = !data.Translator && FormUtility.SetImageFromAtlas(flag, data.LocaleName);
        languageText.ForceRTL = Config.RtlLocale(data.LocaleName);
        languageText.text = data.Translator ? GlobalConstants.DialogStrings.TranslatorText
            : DebugTool.debugScroll != null ? $"{data.LanguageName} {data.ScrollIndex}" : data.LanguageName;
        IsOwn = !data.Translator && data.LocaleName == RulesContext.Client.Config.CurrentLocale;
    }
}
