using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// A label as the game uses it: it takes texts in the game's own mark-up (see <see cref="WzTextFormat"/>), counts the times in them,
/// and looks like the style that it names.
/// </summary>
public sealed class WzText : Component, IAfterLoad
{
    // Small print is set larger in the smallest windows, where nobody could read it.
    const float LeastPixels = 8;

    static WzTextSettings? Settings => field ??= Resources.Load<WzTextSettings>(nameof(WzTextSettings));

    /// <summary>Whether the label may use the outline and the shadow of its style.</summary>
    public bool EnableOutline = true;
    public bool EnableShadows = true;

    public bool CanColorByTags = true;
    public bool IgnoreGrayscale;

    /// <summary>Labels let the pointer through to what they stand on, unless this is set.</summary>
    public bool DontSwitchOffRaycastTarget;

    /// <summary>What a fresh label says; code may write something else later.</summary>
    public TextKey? Key;

    /// <summary>For what players wrote: it is shown as it was typed, whatever it would mean as mark-up.</summary>
    public bool Plain;

    public bool ForceRTL;
    public TimeFormatType TimeFormat;

    TextLabel? label;
    string? saidByKey;
    WzFontStyle? style;
    Vector4? ownColor;
    float? ownSize;
    float size;
    bool grayScale;
    bool? wasRtl;
    bool timeHasPassed;
    bool begun;

    // For testers, who want to know what they cost
    public static bool SHADOWS_SWITCHED_ON { get; private set; } = true;
    public static bool OUTLINE_SWITCHED_ON { get; private set; } = true;

    /// <summary>Raised once a second while the label shows a time that has passed, late in the frame: listeners may rebuild their screen.</summary>
    public News<WzText> TimeBecameInThePast { get; } = new();

    /// <summary>What draws the text.</summary>
    public TextLabel Label => label ??= Object.Get<TextLabel>() ?? Object.Add<TextLabel>();

    public UIRect rectTransform => Label.Rect;

    /// <summary>It is set in the game's mark-up, and reads as it is drawn.</summary>
    public string text
    {
        get => Label.Text;
        set
        {
            if (wasRtl == IsRTL() && value == UnformattedText)
                return;
            wasRtl = IsRTL();
            SetText(value);
        }
    }

    /// <summary>The text as it was given.</summary>
    public string UnformattedText { get; private set; } = "";

    /// <summary>Whether the text holds a time that is counted.</summary>
    public bool ContainsSpecials { get; private set; }

    public WzFontStyle? WzFontStyle
    {
        get => style;
        set
        {
            if (style == value)
                return;
            (style, ownColor) = (value, null);
            ControlFontStyle();
        }
    }

    /// <summary>Wins over the colour of the style, until another style is chosen.</summary>
    public Vector4 color
    {
        get => Label.Color;
        set
        {
            ownColor = value;
            Label.Color = value;
        }
    }

    /// <summary>In a template it wins over the size of every style; what is written later lasts until another style is chosen.</summary>
    public float fontSize
    {
        get => Label.FontSize;
        set
        {
            if (!begun)
                ownSize = value;
            SetSize(value);
        }
    }

    public bool GrayScale
    {
        get => grayScale;
        set
        {
            grayScale = value;
            ControlGrayScale();
        }
    }

    /// <summary>Off the rules for texts from right to left, for what is always written from left to right.</summary>
    public bool IgnoreRTL { get; set; }

    public TextAnchor alignment { get => Label.Anchor; set => Label.Anchor = value; }

    /// <summary>Shrinks the text until it fits.</summary>
    [Given]
    public bool resizeTextForBestFit
    {
        get => Label.AutoSize;
        set
        {
            if (Label.AutoSize == value)
                return;
            Label.AutoSize = value;
            if (value)
                ControlBestFit();
            else if (style != null)
                ControlFontStyle();
        }
    }

    public float GetTextWidth() => Label.Preferred.X;

    public float GetTextHeight() => Label.Preferred.Y;

    /// <summary>A player's own words, to stand within a text of the game: whatever would be mark-up in them reads as it was typed.</summary>
    public static string AsTyped(string? words)
    {
        const string Joiner = "\u2060";
        return (words ?? "").Replace("#", "#" + Joiner).Replace("<", "<" + Joiner).Replace("[", "[" + Joiner);
    }

    /// <summary>How times in the past and in the future are put; "{0}" is the time. Without these the language's own words are used.</summary>
    public void SetTimeStrings(string timeInFutureString, string timeInPastString) => (TimeInFuture, TimeInPast) = (timeInFutureString, timeInPastString);

    /// <summary>Shows bare times.</summary>
    public void SetEmptyTimeFormatStrings() => SetTimeStrings("{0}", "{0}");

    public void ResetTimeFormatStrings() => SetTimeStrings("", "");

    /// <summary>Writes the same text again, for times that have moved on.</summary>
    public void UpdateText() => SetText(UnformattedText);

    /// <summary>Whatever outlives a change of the language says the same in the new one, unless code has written something else into it since.</summary>
    public static void TranslateAll()
    {
        foreach (var one in All())
            if (one.Key?.Text is { } now && now != one.saidByKey && one.UnformattedText == one.saidByKey)
                one.text = one.saidByKey = now;
    }

    /// <summary>Shows all labels with these effects or without.</summary>
    public static void SwitchEffects(bool shadows, bool outline)
    {
        (SHADOWS_SWITCHED_ON, OUTLINE_SWITCHED_ON) = (shadows, outline);
        foreach (var one in All())
            one.ControlFontStyle();
    }

    /// <summary>Small print grows while a window is narrowed, and shrinks again with its width.</summary>
    public static void FitAllToWindow()
    {
        foreach (var one in All())
            one.FitToWindow();
    }

    static List<WzText> All()
    {
        var all = new List<WzText>();
        foreach (var root in Scene.Roots)
            root.GetAllBelow(all, inactiveToo: true);
        return all;
    }

    public bool IsRTL() => ForceRTL || !IgnoreRTL && SharedServices.AreThere && RulesContext.Client.Config.IsRtlLocale;

    void IAfterLoad.AfterLoad()
    {
        // Templates are also made to be checked, when no language is loaded yet.
        if (Key != null && SharedServices.AreThere)
            Label.Text = saidByKey = Key.Text;
        Begin();
    }

    internal string TimeInFuture { get; private set; } = "";
    internal string TimeInPast { get; private set; } = "";

    protected override void OnCreated()
    {
        if (style == null)
            Begin();
    }

    protected override void OnEnabled()
    {
        Label.RightToLeft = IsRTL();
        FitToWindow();
        CountTimes();
    }

    protected override void OnLateFrame()
    {
        if (!timeHasPassed)
            return;
        timeHasPassed = false;
        TimeBecameInThePast.Tell(this);
    }

    protected override void OnDisabled() => SpriteTimerManager.get.UnregisterSprite(this);

    // Once all that the template says is known.
    void Begin()
    {
        begun = true;
        if (!DontSwitchOffRaycastTarget)
            Label.PointerTarget = false;
        style ??= Settings?.defaultFontStyle;
        ControlFontStyle();
    }

    void SetText(string? value)
    {
        try
        {
            UnformattedText = value ?? "";
            if (Plain)
                Label.TakesMarkUp = false;
            var written = Plain ? (Text: IsRTL() ? RightToLeft.Prepare(UnformattedText) : UnformattedText, HasTimes: false, HasPassedTime: false)
                : WzTextFormat.Write(UnformattedText, this);
            Label.Text = written.Text;
            if (HasOutline && style?.DearOutlinePreset is { } dear)
                Label.Material = !grayScale && WzTextFormat.HasDearPrice(UnformattedText) ? dear : style.OutlinePreset;
            ContainsSpecials = written.HasTimes;
            timeHasPassed |= written.HasPassedTime;
            CountTimes();
            if (Label.AutoSize)
                ControlBestFit();
        }
        catch (Exception e)
        {
            wzLog.Error(this, e.ToString());
        }
    }

    void CountTimes()
    {
        if (ContainsSpecials && Works)
            SpriteTimerManager.get.RegisterSprite(this);
        else
            SpriteTimerManager.get.UnregisterSprite(this);
    }

    void ControlFontStyle()
    {
        if (style == null)
            return;
        if (UnformattedText == "")
            UnformattedText = Label.Text;
        (Label.Font, Label.Flags) = (style.FontAsset, style.FontStyle);
        SetSize(Label.MaxSize = ownSize ?? style.FontSize);
        (Label.CharSpacing, Label.WordSpacing, Label.LineSpacing, Label.ParSpacing) =
            (style.CharSpacing, style.WordSpacing, style.LineSpacing, style.ParSpacing);
        Label.Material = EffectMaterial(style.OutlineAndShadowPreset, style.OutlinePreset, style.ShadowPreset, style.DefaultPreset);
        ControlGrayScale();
    }

    void FitToWindow()
    {
        if (size > 0 && !Label.AutoSize)
            SetSize(size);
    }

    void SetSize(float wanted)
    {
        size = wanted;
        var least = LeastPixels * Canvas.LayoutSize(Window.Width, Window.Height).X / Window.Width;
        Label.FontSize = wanted < least && Works && !Label.AutoSize && StandsOnScreen ? least : wanted;
    }

    // In the scene a unit is much longer than in a window.
    bool StandsOnScreen => Object.WorldScale.X > 0.3f;

    void ControlGrayScale()
    {
        if (grayScale && !IgnoreGrayscale && Settings is { } settings)
            Label.Color = style?.GrayColor ?? settings.grayscaleColor;
        else if ((ownColor ?? style?.Color) is { } color)
            Label.Color = color;
        SetText(UnformattedText);
    }

    // Small letters drown in the outline of large ones.
    void ControlBestFit()
    {
        Label.LayoutNow();
        if (style?.fontBestFitTable?.GetMap(Label.FontSize) is { } map)
            Label.Material = EffectMaterial(map.outlineAndShadowPreset, map.outlinePreset, map.shadowPreset, null) ?? Label.Material;
    }

    bool HasOutline => EnableOutline && OUTLINE_SWITCHED_ON;
    bool HasShadow => EnableShadows && SHADOWS_SWITCHED_ON;

    /// <summary>The one of the given materials that shows the effects which both the style and the label want.</summary>
    Material? EffectMaterial(Material? both, Material? outline, Material? shadow, Material? none) =>
        HasOutline && HasShadow && style!.outlineAndShadowsEnabled ? both
        : HasOutline && style!.outlineEnabled ? outline
        : HasShadow && style!.shadowEnabled ? shadow
        : none;
}
