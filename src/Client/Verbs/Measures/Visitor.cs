using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>A hand that presses what can be seen on the screen, by its name in the template or by its caption.</summary>
static class Visitor
{
    // Seconds
    const double Patience = 8, Pause = 1.5;

    /// <summary>Nothing lies in front of it.</summary>
    public static bool IsOnBridge => Active().Exists(static one => one.Name == "BattleButton" && TakesPointer(one));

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
        while (!IsOnBridge)
        {
            Input.Feed(InputEvent.Press(Key.Escape));
            Input.Feed(InputEvent.Release(Key.Escape));
            // Leaving the map takes a moment; a second press would ask whether to leave the game.
            var next = Clock.RealNow + Pause;
            yield return Wait.While(() => Clock.RealNow < next && !IsOnBridge);
        }
    }

    static IEnumerable<string> Pressable() =>
        Active().Where(one => one.Get<IPointerClick>() != null && TakesPointer(one))
            .Select(one => one.GetBelow<WzText>() is { text.Length: > 0 } label ? $"{one.Name} '{label.text}'" : one.Name).Distinct();

    static SceneObject? Find(string what) =>
        Active().Find(one => (one.Name == what || one.Get<WzText>()?.text == what) && TakesPointer(one));

    /// <summary>All that is switched on, each before what hangs on it.</summary>
    public static List<SceneObject> Active()
    {
        var found = new List<SceneObject>();
        Add(Scene.Roots);
        return found;

        void Add(IReadOnlyList<SceneObject> some)
        {
            foreach (var one in some)
                if (one.Active)
                {
                    found.Add(one);
                    Add(one.Children);
                }
        }
    }

    /// <summary>It lies uppermost, and is no button that rests. A caption counts as the button that bears it.</summary>
    public static bool TakesPointer(SceneObject one)
    {
        if (one.Get<UIRect>() == null || one.GetAbove<Canvas>() == null
            || PlaceOf(one) is var place && (place.X < 0 || place.Y < 0 || place.X >= Window.Width || place.Y >= Window.Height))
            return false;
        var button = one.GetAbove<IPointerClick>() is Component clickable && (one.Get<WzText>() != null || clickable.Object == one) ? clickable.Object : one;
        return button.Get<UISelectableItem>() is null or { interactable: true } && Pointer.Under(place) is { } top
            // The marks over the Captain's parts are pressed through the field in which he is turned.
            && (top.IsWithin(button) || one.Get<UIHeroSlotWidget>() != null && top.Get<UIDragController>() != null);
    }

    static Vector2 PlaceOf(SceneObject one) => one.Get<UIRect>()!.MiddleOnScreen();
}
