/*
 * Fills a scrolling list with the supported languages and acts on the row pressed.
 * CreateScrollItems builds the rows, and Choose either opens the translators' page or asks first
 * and then has App reload the locale and restart.
 */
using Box = Vantorel.UIFormMessageBox;
using Words = Vantorel.GlobalConstants.DialogStrings;

namespace Vantorel;

/// <summary>The list of all languages, for editions that have too many for a bubble. It asks before the game starts anew.</summary>
public sealed class LanguageSelectTool : ToolBase
{
    const int TestRows = 1000;

    public LanguageSelectTool(MapView? view) : base(view) => HasWindow<UILanguageSelect>((list, window) =>
    {
        Subscribe(list.ItemClickEvent, row => Choose(row.Data!));
        // The pool is switched off only when debugScroll is true; null and false both leave it on.
        list.Scroll.usePool = DebugTool.debugScroll != true;
        list.Scroll.Refresh(CreateScrollItems());
    });

    /// <summary>The language of the device stands first. Testers of lists get as many rows as they want.</summary>
    public static List<LanguageSelectItem> CreateScrollItems()
    {
        // Null means the real list. True gives scrollItemsCount rows and false gives TestRows, all
        // for the usual language.
        if (DebugTool.debugScroll is { } many)
            return [.. Enumerable.Range(0, many ? DebugTool.scrollItemsCount : TestRows).Select(i => LanguageSelectItem.Of(LanguageSelectItem.Usual, i))];
        var devices = GlobalConstants.languageMap.GetValueOrDefault(SystemLanguageHelper.CurrentLanguage(), "");
        // False sorts before true and OrderBy is stable, so the device's locale moves up and the
        // rest keep their order: en, de, ru on a device set to ru becomes ru, en, de. Indices are
        // given after sorting, here 0, 1, 2. An unlisted device language changes nothing.
        var rows = LanguageSelectItem.SupportedLanguages.OrderBy(locale => locale != devices).Select(LanguageSelectItem.Of).ToList();
        // The count is read before the row is added, so its index follows the last language.
        if (Feature.TranslatorItem)
            rows.Add(LanguageSelectItem.Of(LanguageSelectItem.Usual, rows.Count) with { Translator = true });
        return rows;
    }

    void Choose(LanguageSelectItem item)
    {
        // Must be tested first: the translators' row carries the usual locale and would otherwise
        // offer to switch to it.
        if (item.Translator)
            OpenTranslatorURL();
        else
            AddMessageBoxTool(box => box.SetMessage(Box.ButtonsSetup.YesNo, Words.ChangeLocaleTitle,
                L10N.Format(Words.ChangeLocalePrompt, [item.LanguageName])), yes: _ => App.get.ForceReloadLocaleAndRestart(item.LocaleName));
    }

    void OpenTranslatorURL()
    {
        var config = RulesContext.Client.Config;
        // The build's own address is used only where the lookup in the config gives null. The
        // current locale is then filled into whichever address was found.
        var address = L10N.Format(config.GetConfigUrlsByName("settings")?.Get("translator", "") ?? BuildSettings.TRANSLATORS_URL, [config.CurrentLocale]);
        if (address == "")
            wzLog.Warn(this, "translator url is empty");
        else
            Etcetera.showWebView(address);
    }
}
