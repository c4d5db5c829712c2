using Vantorel.Engine;
using Names = Vantorel.GlobalConstants.FormCardInfoConstants;

namespace Vorrak;

/// <summary>The copies of a card that are held, on the way to those that its next level takes.</summary>
static class CardProgress
{
    // On a full bar, which is light, white figures could not be read.
    static WzFontStyle? OnBar => field ??= Resources.Load<WzFontStyle>("on-bar");
    static WzFontStyle? OnFullBar => field ??= Resources.Load<WzFontStyle>("on-full-bar");

    public static void Show(WzText? label, int held, int needed, bool isTopLevel)
    {
        label?.WzFontStyle = held >= needed && !isTopLevel ? OnFullBar : OnBar;
        label?.text = Text(held, needed, isTopLevel);
    }

    static string Text(int held, int needed, bool isTopLevel) =>
        !isTopLevel ? $"{L10N.ToDigitNumber(held)}/{L10N.ToDigitNumber(needed)}"
        : held > 0 ? $"{L10N.ToDigitNumber(held)}/{Names.LevelMaxed}"
        : Names.LevelMaxed;
}
