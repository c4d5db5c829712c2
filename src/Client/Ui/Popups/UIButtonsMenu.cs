using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// A column of prepared buttons that opens beside a row of a list. It fills as many of them as there are texts, and stays within what can be seen
/// of the list.
/// </summary>
public sealed class UIButtonsMenu : Column
{
    readonly List<UIMenuButton> menuButtons = [];
    readonly List<Image> icons = [];
    readonly List<UIMenuButton> filled = [];
    ItemsAnimator? animator;
    bool initialized;

    public enum VerticalAlingmentMode
    {
        Top = 0,
        Center = 1,
        Bottom = 2,
    }

    /// <summary>What it was opened for.</summary>
    public UIRect? Target { get; private set; }

    /// <summary>The first replay that one of its buttons is about.</summary>
    public string? ReplayIdend { get; private set; }

    /// <summary>Finds its animator, buttons and icons among its children.</summary>
    public void Initialize()
    {
        if (initialized)
            return;
        initialized = true;
        animator = Object.Get<ItemsAnimator>();
        foreach (var child in Object.Children)
            if (child.Get<UIMenuButton>() is { } button)
                menuButtons.Add(button);
            else if (child.Get<Image>() is { } icon)
                icons.Add(icon);
    }

    /// <summary>Fills the menu and puts it beside an item. More texts than buttons are dropped; without any text it stays where it is.</summary>
    /// <param name="scroll">The list that it must not leave; without one the menu stays under the item, level with it.</param>
    /// <param name="alignment">Where it hangs; unless told, wherever it fits.</param>
    /// <param name="pinned">It ends just where the list does.</param>
    /// <param name="customButtonsSetup">More about some of the buttons, by their texts.</param>
    public void SetupButtons(UIRect item, IReadOnlyList<string> content, ScrollView? scroll = null, VerticalAlingmentMode? alignment = null,
        bool pinned = false, Vector2 offset = default, IReadOnlyDictionary<string, ButtonSetupInfo>? customButtonsSetup = null)
    {
        Initialize();
        Target = item;
        Clear(clearContentString: true);
        if (content.Count == 0)
            return;
        filled.Clear();
        for (var i = 0; i < Math.Min(content.Count, menuButtons.Count); i++)
            Fill(menuButtons[i], content[i], customButtonsSetup?.GetValueOrDefault(content[i]));
        if (filled.Count == 0)
            return;
        Rect.Fit = Fit.Width | Fit.Height;
        Layout.RebuildNow(Rect);
        if (scroll == null)
            PutBeside(item, VerticalAlingmentMode.Center, offset);
        else
            PutWithin(item, scroll.Object.Get<UIRect>()!, alignment, pinned, offset);
    }

    /// <param name="clearContentString">Off keeps what the buttons were about.</param>
    public void Clear(bool clearContentString)
    {
        ReplayIdend = null;
        foreach (var one in menuButtons)
        {
            if (clearContentString)
                one.Button.ContentString = "";
            one.Button.WzTextProp?.text = "";
            one.Button.Interactable = true;
            one.Object.Active = false;
            UIExtentions.SetGrayScale(one.Button, false);
        }
        foreach (var icon in icons)
            icon.Object.Active = false;
    }

    public void Show()
    {
        animator?.Stop();
        Object.Active = true;
        if (Target != null)
            animator?.ShowOrHide(true);
    }

    /// <summary>A menu that is still coming or going is left alone, unless it is to go at once.</summary>
    public void Hide(bool animation)
    {
        if (animator == null || !animation)
            HideContent();
        else if (!animator.Running)
            animator.ShowOrHide(false, HideContent);
    }

    public void HideContent()
    {
        animator?.Stop();
        filled.Clear();
        Object.Active = false;
        Target = null;
        Clear(clearContentString: false);
    }

    void Fill(UIMenuButton one, string text, ButtonSetupInfo? custom)
    {
        one.Button.ContentString = text;
        one.Button.WzTextProp?.text = text;
        one.Object.Active = true;
        filled.Add(one);
        if (custom == null)
            return;
        ReplayIdend ??= custom.ReplayIdent is { Length: > 0 } replay ? replay : null;
        UIExtentions.SetGrayScale(one.Button, custom.Gray);
        if (icons.Find(icon => icon.Name == custom.IconContentStringKey) is not { } icon)
            return;
        icon.Object.SetParent(one.Button.Object, keepWorld: false);
        icon.Object.Active = true;
    }

    void PutWithin(UIRect item, UIRect list, VerticalAlingmentMode? wanted, bool pinned, Vector2 offset)
    {
        var half = Rect.Size.Y / 2;
        var middle = YIn(list, item) + offset.Y;
        var alignment = wanted ?? AlignmentAt(middle, half, list);
        PutBeside(item, alignment, offset);
        if (pinned)
        {
            Object.SetParent(list.Object, keepWorld: true);
            alignment = wanted == null ? alignment : AlignmentAt(YIn(list, Rect), half, list);
            if (alignment != VerticalAlingmentMode.Center)
                Rect.AnchoredPosition = Rect.AnchoredPosition with { Y = (alignment == VerticalAlingmentMode.Bottom ? 1 : -1) * (list.Size.Y / 2 - half) };
        }
        // Over everything else of the form
        if (item.Object.GetAbove<UIForm>() is { } form)
            Object.SetParent(form.Object, keepWorld: true);
        Object.LocalScale = Vector3.One;
    }

    // One that fits stays level with the row; one that sticks out at the top hangs down, any other rises.
    static VerticalAlingmentMode AlignmentAt(float middle, float half, UIRect list)
    {
        var (bottom, top) = (list.Corner.Y, list.Corner.Y + list.Size.Y);
        return middle - half < bottom ? VerticalAlingmentMode.Top : middle + half > top ? VerticalAlingmentMode.Bottom : VerticalAlingmentMode.Center;
    }

    void PutBeside(UIRect item, VerticalAlingmentMode alignment, Vector2 offset)
    {
        var half = Rect.Size.Y / 2;
        var x = (int)Align % 3 == 0 ? Rect.Size.X / 2 : -Rect.Size.X / 2;
        // The first button, or the last one, is level with the row.
        var y = alignment switch
        {
            VerticalAlingmentMode.Bottom => filled[0].Object.Get<UIRect>()!.Size.Y / 2 - half,
            VerticalAlingmentMode.Top => half - filled[^1].Object.Get<UIRect>()!.Size.Y / 2,
            _ => 0,
        };
        Object.SetParent(item.Object, keepWorld: true);
        Rect.AnchoredPosition = new Vector2(x, y) + offset;
    }

    // Where the middle of a rectangle lies in another one
    static float YIn(UIRect list, UIRect rect) => list.Object.ToLocal(rect.Object.ToWorld(new Vector3(rect.Corner + rect.Size / 2, 0))).Y;

    /// <param name="IconContentStringKey">The name of one of the menu's icons.</param>
    public sealed record ButtonSetupInfo(string IconContentStringKey = "", bool Gray = false, string ReplayIdent = "");
}
