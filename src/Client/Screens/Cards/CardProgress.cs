using Names = Vantorel.GlobalConstants.FormCardInfoConstants;

namespace Vorrak;

/// <summary>The copies of a card that are held, on the way to those that its next level takes.</summary>
static class CardProgress
{
    public static string Text(int held, int needed, bool isTopLevel) =>
        !isTopLevel ? $"{L10N.ToDigitNumber(held)}/{L10N.ToDigitNumber(needed)}"
        : held > 0 ? $"{L10N.ToDigitNumber(held)}/{Names.LevelMaxed}"
        : Names.LevelMaxed;
}
