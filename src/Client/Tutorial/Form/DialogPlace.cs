using System.Numerics;
using Vantorel.Engine;
using Alignment = Vorrak.UIDialogsWidget.Alignment;
using Setup = Vantorel.TutorialTool.Setup;

namespace Vorrak;

/// <summary>
/// Hangs a dialog where it hides nothing that it speaks of: where its lobby or its script says, and over a battle beside the field, as soon as the window
/// is wide enough for that.
/// </summary>
sealed class DialogPlace(UIDialogsWidget widget)
{
    const float Usual = 608, Least = 380, Margin = 16;

    /// <summary>From the middle of the window to the field's edge, in a window that shows more than the field.</summary>
    const float HalfField = 292;

    /// <summary>Above the middle, so that the lower left corner is left to the hand and the player's own words.</summary>
    const float Height = 60;

    /// <summary>What the speaker and the sheet's edges take of the width, and of the height.</summary>
    const float Speaker = 150, Edges = 44, SpeakerHeight = 170, EdgesHeight = 36, Buttons = 58;

    Vector2 window;

    public void Hang(Setup dialog)
    {
        var layout = FormUtility.GetNormalizedScreenSize();
        window = new(Window.Width, Window.Height);
        var beside = layout.X / 2 - HalfField - 2 * Margin;
        var isBeside = dialog.OverField && beside >= Least;
        Widen(isBeside ? Math.Min(beside, Usual) : Usual);
        if (isBeside)
            Put(new(0, 0.5f), new(layout.X / 2 - HalfField - Margin - widget.rectTransform.SizeDelta.X, Height));
        else
        {
            if (dialog.Row > 0 && ArenaPoints.ToViewport(new(dialog.Row, 0, 0)) is { } seen)
                Put(new(0.5f, 0), new(0, seen.Y * layout.Y));
            else
                Put(AnchorOf(dialog.DialogAlignment), dialog.DialogAnchoredPosition);
            if (dialog.OverField)
                MakeRoom(dialog, layout);
        }
    }

    /// <summary>Keeps it in its place while the window changes.</summary>
    public void Follow(Setup dialog)
    {
        if (window != new Vector2(Window.Width, Window.Height))
            Hang(dialog);
    }

    // Somebody fights there, or the hand shows something: then it stands where it hides less, beside them if need be.
    void MakeRoom(Setup dialog, Vector2 layout)
    {
        var room = new DialogRoom(layout);
        room.KeepCrews();
        if (widget.Object.GetAbove<UIFormTutorial>()?.Contents.Get<UIHandPointerMarkerWidget>(createIfNotFound: false)?.Way is var (from, to))
            room.KeepHand(OnLayout(from), OnLayout(to));
        else if (dialog.Shows?.Invoke() is { } place && ArenaPoints.ToViewport(place) * layout is { } shown)
            room.KeepHand(shown, shown);
        var rect = widget.rectTransform;
        var wide = new Vector2(Usual, SheetHeight);
        var usual = rect.AnchorMin * layout + rect.AnchoredPosition - rect.Pivot * Vector2.Max(wide, new(0, SpeakerHeight));
        var best = room.Place(usual, wide, new(Speaker, SpeakerHeight), Margin, out var cost);
        Widen(Least);
        var other = room.Place(usual, new(Least, SheetHeight), new(Speaker, SpeakerHeight), Margin, out var otherCost);
        if (otherCost < cost)
            best = other;
        else
            Widen(Usual);
        if (best != usual)
            Put(Vector2.Zero, best);

        Vector2 OnLayout(Vector3 world)
        {
            var seen = UICamera.get.Camera.ToScreen(world);
            return new Vector2(seen.X, seen.Y) / window * layout;
        }
    }

    float SheetHeight => widget.MessageContainer.SizeDelta.Y + EdgesHeight + (widget.BottomButtonsLayout.Active ? Buttons : 0);

    void Put(Vector2? anchor, Vector2 place)
    {
        var rect = widget.rectTransform;
        if (anchor is { } corner)
            rect.AnchorMin = rect.AnchorMax = rect.Pivot = corner;
        rect.AnchoredPosition = place;
    }

    void Widen(float width)
    {
        widget.rectTransform.SetSize(0, width);
        widget.Panel.Get<UIRect>()!.SetSize(0, width);
        widget.MessageGroup.SetSize(0, width - Speaker);
        widget.MessageContainer.SetSize(0, width - Speaker - Edges);
        widget.MessageContainer.SetSize(1, widget.MessageIn.GetTextHeight());
    }

    // Without one the panel hangs where the last one did.
    static Vector2? AnchorOf(Alignment alignment) => alignment switch
    {
        Alignment.Center => new(0.5f, 0.5f),
        Alignment.Left => new(0, 0.5f),
        Alignment.Right => new(1, 0.5f),
        Alignment.Top => new(0.5f, 1),
        Alignment.Bottom => new(0.5f, 0),
        Alignment.LeftTop => new(0, 1),
        Alignment.LeftBottom => new(0, 0),
        Alignment.RightTop => new(1, 1),
        Alignment.RightBottom => new(1, 0),
        _ => null,
    };
}
