/*
 * Walks a scene object and everything below it, and gives each usable control a UINavigation whose
 * SubmitEvent passes a press on to that control. It can run again over the same tree, since Add
 * skips objects that already have one.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Gives the controls of a screen what the marker can stand on: all whose template says what happens when they are used.</summary>
static class NavigationTargets
{
    public static void Equip(SceneObject top)
    {
        // Equip may add components to this very object, so the loop goes by index and reads the
        // count anew.
        for (var i = 0; i < top.Components.Count; i++)
            Equip(top, top.Components[i]);
        for (var i = 0; i < top.Children.Count; i++)
            Equip(top.Children[i]);
    }

    static void Equip(SceneObject one, Component control)
    {
        switch (control)
        {
            // Its own press is of no use; the right stick moves it.
            case Slider:
                Add(one, null);
                break;
            case Toggle toggle when toggle.Changed.IsBound || toggle.Clicked.IsBound:
                Add(one, toggle);
                break;
            case Button button when button.Clicked.IsBound:
                Add(one, button);
                break;
            case UIScrollItem row when row.OnPointerClickHandlerName != "":
                Add(one, row);
                break;
            case UISelectableItem item when item.OnClickEvent.IsBound || item.OnPointerClickEventName != "":
                Add(one, item);
                break;
            case UITrigger trigger when trigger.OnClickEvent.IsBound || trigger.OnPointerClickHandlerName != "":
                Add(one, trigger);
                break;
            case UINavigationInput { input_proxy: { } input }:
                // Add returns null for an object already equipped, so a repeated walk does not
                // subscribe the input twice.
                Add(one, null)?.SubmitEvent.Add(_ => input.StartInput(input.Message));
                break;
        }
    }

    static UINavigation? Add(SceneObject one, IPointerClick? control)
    {
        // The first component that qualifies gets the press; later ones on the same object find
        // the UINavigation there. IgnoreNavigation keeps an object out unless it has a Slider.
        if (one.Get<UINavigation>() != null || one.Get<IgnoreNavigation>() != null && one.Get<Slider>() == null)
            return null;
        var target = one.Add<UINavigation>();
        if (control != null)
            target.SubmitEvent.Add(control.OnPointerClick);
        // Comes after UINavigation, which it looks up when it is created.
        one.Add<UICursorBehaviour>();
        return target;
    }
}
