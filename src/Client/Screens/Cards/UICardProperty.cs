using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// One of a card's numbers: its sign, its name, its value, and in green what the next level adds. After a raise it counts to its new value, and then shows
/// what is to be had next.
/// </summary>
public sealed class UICardProperty : UIBase, ILocalAnimationSpeedChangable
{
    /// <summary>However far it counts, in seconds.</summary>
    const float SMOOTH_TIME = 0.5f;

    const int MostNumbers = 4;

    /// <summary>Begins what is written in colour: what the next level adds.</summary>
    const char Mark = '#';

    const int ColorLength = 2;
    const string End = "##";

    readonly SmoothRun run = new();
    PropertyText shown;

    public Image Icon = null!;
    public WzText ProperyName = null!;
    public WzText PropertyValueMain = null!;

    /// <summary>Without it, the whole value stands in the other one.</summary>
    public WzText? PropertyValueAdd;

    /// <summary>Opens the rows under this one.</summary>
    public UISelectableItem? InfoButton;
    public Image? Back;

    // They play with the row, with its value, and with what the next level adds.
    public ClipPlayer? AnimationController;
    public ClipPlayer? ValueMainAnimationController;
    public ClipPlayer? ValueAddAnimationController;

    /// <summary>The row that is shown; null before the first one.</summary>
    public InfoSetup.InfoData? Data { get; private set; }

    public bool IsPlaying { get; private set; }

    /// <summary>Shows a text as it is, split at its mark into the value and what is added to it.</summary>
    public void SplitTextAndSetup(string value)
    {
        value = TextHelper.CorrectNegativeValuesSigns(value)!;
        var mark = PropertyValueAdd == null ? -1 : value.IndexOf(Mark);
        PropertyValueMain.text = mark < 0 ? value : value[..mark].TrimEnd();
        // It has a colour of its own, so that of the text is not needed.
        PropertyValueAdd?.text = mark < 0 ? "" : value[(mark + ColorLength)..].Replace(End, "");
    }

    public void PlayValueAddProperyValueAnimation() => ValueAddAnimationController?.Play();

    public void StopJobs()
    {
        run.Stop();
        IsPlaying = false;
    }

    public void ChangeSpeed(float speed)
    {
        run.Speed = speed;
        foreach (var player in (ReadOnlySpan<ClipPlayer?>)[AnimationController, ValueMainAnimationController, ValueAddAnimationController])
            foreach (var state in player?.States ?? [])
                state.Speed = speed;
    }

    /// <summary>Says what the row is about.</summary>
    internal void ShowRow(InfoSetup.InfoData row)
    {
        Data = row;
        ProperyName.text = row.GetName();
        Icon.Object.Active = FormUtility.SetImageFromAtlas(Icon, row.GetIcon(), resizeTargetByNativeSize: true);
        InfoButton?.SetActive(row.PopupInfoData != null);
    }

    internal void ShowValue(PropertyText value)
    {
        StopJobs();
        shown = value;
        SplitTextAndSetup(value.Text);
    }

    /// <summary>Counts to another value. What the next level adds to that one waits for <see cref="ShowAddition"/>.</summary>
    /// <returns>False when there is nothing to count: then the value is shown at once.</returns>
    internal bool CountTo(PropertyText next, Action completedCallback)
    {
        var (from, to) = (NumbersOf(shown), NumbersOf(next));
        // The format tells which numbers are the value's own: a range has two.
        var own = next.Format?.Split(Mark)[0];
        var count = own == null ? 1 : Enumerable.Range(0, MostNumbers).Count(i => own.Contains($"{{{i}}}"));
        if (!shown.Digits.Result || !next.Digits.Result || from.AsSpan(0, count).SequenceEqual(to.AsSpan(0, count)))
        {
            ShowValue(next with { Text = next.Text.Split(Mark)[0] });
            return false;
        }
        StopJobs();
        shown = next;
        IsPlaying = true;
        AnimationController?.Play();
        ValueMainAnimationController?.Play();
        run.Start(SMOOTH_TIME, part => Write(i => MathF.Round(float.Lerp(from[i], to[i], part))), () =>
        {
            Write(i => to[i]);
            IsPlaying = false;
            completedCallback();
        });
        return true;

        void Write(Func<int, float> number)
        {
            var numbers = new string[count];
            for (var i = 0; i < count; i++)
                numbers[i] = L10N.ToDigitNumber(number(i));
            SplitTextAndSetup(own == null ? numbers[0] : PropertyFormats.Fill(own, numbers));
        }
    }

    internal void ShowAddition()
    {
        SplitTextAndSetup(shown.Text);
        PlayValueAddProperyValueAnimation();
    }

    protected override void OnDestroyed() => StopJobs();

    static float[] NumbersOf(PropertyText value) => [value.Digits.Value1, value.Digits.Value2, value.Digits.Value3, value.Digits.Value4];
}
