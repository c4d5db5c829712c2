/*
 * Draws what a row shows about its place in a list. A subclass calls ShowPlace with the place and
 * its change, and that sets the number, the picture behind it, one of three status objects and the
 * size of the change. The widgets, styles and image ids are public fields that nothing here
 * assigns, so they must be filled before ShowPlace runs. The fame and the badge are not touched by
 * it.
 */
using Vantorel.Engine;

namespace Vorrak;

/// <summary>What the rows of both lists have in common: a place, and how many places were gained since midnight.</summary>
public abstract class UITopRow<TData> : UIScrollItem<TData> where TData : class, IScrollItemData
{
    public Image RankBackSprite = null!;
    public WzText CounterPositionSprite = null!;
    public WzText CounterPosisitionChangeSprite = null!;
    public SceneObject StatusUp = null!;
    public SceneObject StatusNeutral = null!;
    public SceneObject StatusDown = null!;
    public WzText CounterFameSprite = null!;
    public UIBadgeWidget Badge = null!;
    public WzFontStyle PosisitionChangeUpFontStyle = null!;
    public WzFontStyle PosisitionChangeDownFontStyle = null!;

    // What the place stands on
    public string FirstPlaceRankImageId = "";
    public string SecondPlaceRankImageId = "";
    public string ThirdPlaceRankImageId = "";
    public string LessThenThirdPlaceRankImageId = "";

    /// <summary>Where the menu of the row opens.</summary>
    public UIRect MenuPopupPosition = null!;

    /// <summary>
    /// A negative place stands for none: it shows the NA text on the picture used for places after
    /// the third. ShowPlace(2, -3) gives the second picture, StatusDown and a 3 in the down style.
    /// </summary>
    protected void ShowPlace(int place, int change)
    {
        CounterPositionSprite.text = place < 0 ? GlobalConstants.DialogStrings.NA : L10N.ToDigitNumber(place);
        RankBackSprite.Sprite = Sprite.Named(place switch
        {
            1 => FirstPlaceRankImageId,
            2 => SecondPlaceRankImageId,
            3 => ThirdPlaceRankImageId,
            _ => LessThenThirdPlaceRankImageId,
        });
        (StatusUp.Active, StatusNeutral.Active, StatusDown.Active) = (change > 0, change == 0, change < 0);
        // Without a change the counter is hidden, so the 0 and the down style that it still
        // receives below are not seen.
        CounterPosisitionChangeSprite.Object.Active = change != 0;
        CounterPosisitionChangeSprite.text = L10N.ToDigitNumber(Math.Abs(change));
        CounterPosisitionChangeSprite.WzFontStyle = change > 0 ? PosisitionChangeUpFontStyle : PosisitionChangeDownFontStyle;
    }
}
