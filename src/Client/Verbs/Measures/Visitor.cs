using System.Numerics;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel;

/// <summary>A hand that presses what can be seen on the screen, by its name in the template or by its caption.</summary>
static class Visitor
{
    // Seconds
    const double Patience = 8, Pause = 1.5;

    /// <summary>Presses it as soon as it lies there and moves no more.</summary>
    public static IEnumerator<Wait?> Press(string what)
    {
        var (place, end) = (Vector2.Zero, Clock.RealNow + Patience);
        while (true)
        {
            var before = place;
            if (Find(what) is { } found && Vector2.Distance(place = PlaceOf(found), before) < 0.5f)
                break;
            if (Clock.RealNow > end)
                throw new InvalidOperationException($"\"{what}\" can't be pressed. There is: {string.Join(", ", Pressable())}");
            yield return null;
        }
        Input.Feed(InputEvent.Press(place));
        yield return null;
        Input.Feed(InputEvent.Release(place));
        yield return null;
    }

    /// <summary>Goes back until nothing lies in front of the Bridge.</summary>
    public static IEnumerator<Wait?> GoToBridge()
    {
        while (Find("BattleButton") == null)
        {
            Input.Feed(InputEvent.Press(Key.Escape));
            Input.Feed(InputEvent.Release(Key.Escape));
            // Leaving the map takes a moment; a second press would ask whether to leave the game.
            var next = Clock.RealNow + Pause;
            yield return Wait.While(() => Clock.RealNow < next && Find("BattleButton") == null);
        }
    }

    static IEnumerable<string> Pressable() =>
        Active(Scene.Roots).Where(one => one.Get<IPointerClick>() != null && TakesPointer(one))
            .Select(one => one.GetBelow<WzText>() is { text.Length: > 0 } label ? $"{one.Name} '{label.text}'" : one.Name).Distinct();

    static SceneObject? Find(string what) =>
        Active(Scene.Roots).FirstOrDefault(one => (one.Name == what || one.Get<WzText>()?.text == what) && TakesPointer(one));

    static IEnumerable<SceneObject> Active(IEnumerable<SceneObject> all) =>
        all.Where(one => one.Active).SelectMany(one => Active(one.Children).Prepend(one));

    /// <summary>It lies uppermost, and is no button that rests. A caption counts as the button that bears it.</summary>
    static bool TakesPointer(SceneObject one)
    {
        if (one.Get<UIRect>() == null || one.GetAbove<Canvas>() == null)
            return false;
        var button = one.GetAbove<IPointerClick>() is Component clickable && (one.Get<WzText>() != null || clickable.Object == one) ? clickable.Object : one;
        return button.Get<UISelectableItem>() is null or { interactable: true } && Pointer.Under(PlaceOf(one)) is { } top
            // The marks over the Captain's parts are pressed through the field in which he is turned.
            && (IsPartOf(top, button) || one.Get<UIHeroSlotWidget>() != null && top.Get<UIDragController>() != null);
    }

    static bool IsPartOf(SceneObject? one, SceneObject whole)
    {
        while (one != null && one != whole)
            one = one.Parent;
        return one == whole;
    }

    static Vector2 PlaceOf(SceneObject one) => one.Get<UIRect>()!.MiddleOnScreen();
}
