namespace Vantorel;

/// <summary>How fast a replay runs, and the way out of it.</summary>
public sealed class UIFormReplayButtons : UIForm
{
    public readonly UIAction CloseEvent = new();

    /// <summary>The player wants another speed; 0 while paused.</summary>
    public readonly UIAction<float> SpeedChangedEvent = new();

    public WzText speedText = null!;
    public UISelectableItem pauseButton = null!;

    /// <summary>The speeds that the button goes through, and what it says of each.</summary>
    public List<float> speedSequence = [1, 2, 4, 0.5f];
    public List<string> speedTextSequence = ["1x", "2x", "4x", "1/2x"];

    int speedIndex;
    bool isPaused;

    public void OnClose() => InvokeUIAction(CloseEvent);

    /// <summary>The next speed; out of a pause, the one before it.</summary>
    public void OnSpeed()
    {
        if (isPaused)
            SetPaused(false);
        else
            speedIndex = (speedIndex + 1) % speedSequence.Count;
        ShowSpeed();
        InvokeUIAction(SpeedChangedEvent, speedSequence[speedIndex]);
    }

    public void OnPause()
    {
        SetPaused(true);
        speedText.text = "";
        InvokeUIAction(SpeedChangedEvent, 0);
    }

    /// <summary>Shows a speed that nobody has chosen here, if the button has it.</summary>
    public void SetCurrentSpeed(float speed)
    {
        if (speedSequence.IndexOf(speed) is not (>= 0 and var index))
            return;
        speedIndex = index;
        ShowSpeed();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ShowSpeed();
    }

    void ShowSpeed() => speedText.text = speedTextSequence[speedIndex];

    void SetPaused(bool value)
    {
        isPaused = value;
        pauseButton.interactable = !value;
    }
}
