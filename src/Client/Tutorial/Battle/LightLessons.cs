using System.Numerics;

namespace Vantorel;

/// <summary>Points at what the battle is about: the Stars, and the lights of both crews.</summary>
sealed class LightLessons(TutorialTool tool)
{
    /// <summary>Over the dark, under which the rest of the battle lies.</summary>
    const int StarsOrder = 950;

    static readonly Vector2 besideStars = new(25, 0), overLight = new(0, 40);

    public void HighlightStars() => tool.WithForm(form =>
    {
        if (tool.Screen?.GetForm<UIFormBattleStars>() is not { } stars)
            return;
        TutorialTool.ChangeCanvasSortingOrder(stars.Object, StarsOrder);
        form.MarkersController.ShowMarker(stars.ourStarsTarget, CursorMarkerDirection.West, besideStars);
        form.MarkersController.ShowMarker(stars.opponentStarsTarget, CursorMarkerDirection.East, -besideStars);
    });

    /// <summary>The stars go back under the dark only when that has gone: they would go out for a moment.</summary>
    public void HighlightStarsCompleted() => tool.WithForm(form => form.HideBackShadow(() =>
    {
        TutorialTool.RestoreCanvasSortingOrder(tool.Screen?.GetForm<UIFormBattleStars>()?.Object);
        form.ShowNextDialogAutoExecute();
    }, instantly: false));

    public void HighlightWatchlights() => HighlightTowers(TutorialTool.HighlightTowersType.Secondary, tool.Battle.GetOpponentSide());

    public void HighlightBeacon() => HighlightTowers(TutorialTool.HighlightTowersType.Main, tool.Battle.GetOpponentSide());

    public void HighlightOurBeacon() => HighlightTowers(TutorialTool.HighlightTowersType.Main, tool.Battle.GetOurSide());

    void HighlightTowers(TutorialTool.HighlightTowersType type, ActorSide side) => tool.WithForm(form =>
    {
        var world = tool.Battle.AIInst;
        List<Actor> towers = type switch
        {
            TutorialTool.HighlightTowersType.Main => world.MainTowers,
            TutorialTool.HighlightTowersType.Secondary => world.SecondaryTowers,
            _ => [.. world.MainTowers, .. world.SecondaryTowers],
        };
        foreach (var tower in towers.FindAll(tower => tower.Side == side))
        {
            var place = MovingState.GetConvertedVectorFromInt2(tower.Position);
            form.MarkersController.ShowMarker(new(place, CursorMarkerDirection.South, DirectUi: false, overLight));
        }
    });

    /// <summary>Of their Watchlights the one on the right, where her words have most room. The first battle is seen by blue.</summary>
    public Vector3? PlaceOfTheirs() => tool.Battle.AIInst.SecondaryTowers
        .Find(light => light.Side != tool.Battle.GetOurSide() && light.Position.y < MapData.MIDDLE_VERTICAL) is { } right
        ? MovingState.GetConvertedVectorFromInt2(right.Position) : null;
}
