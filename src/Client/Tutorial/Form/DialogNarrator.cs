using Vantorel.Engine;
using Setup = Vantorel.TutorialTool.Setup;

namespace Vorrak;

/// <summary>Who speaks in a dialog: a living model, or a picture where there is none, and the voice, if a service speaks.</summary>
sealed class DialogNarrator(UIDialogsWidget widget)
{
    const string IconsPath = "Tutorial/Icons/ui_{0}";

    /// <summary>The number of the gesture that goes with a voice.</summary>
    const int Speaking = 4;

    /// <summary>A fresh model stays out of sight until a picture of it exists.</summary>
    const int SkipTimeRendererTargetImageFramesCount = 5;

    const int SlowestForVoice = 3;

    /// <summary>How fast a line is read, in letters a second. A voice that doesn't come lets her hands talk for so long.</summary>
    const float ReadingSpeed = 15;

    string? code;
    int gesture, framesLeft;
    bool anyQuiet, talks;
    double readAt;
    Action? endHearing;

    SceneObject? Model => widget.Npc3DRenderer.ObjectToRender.OrNull();

    public void Show(in Setup dialog, string message)
    {
        (gesture, anyQuiet) = (dialog.MainAnimationIndex, dialog.RandomNoAttention);
        var isThere = !string.IsNullOrEmpty(dialog.AvatarId);
        widget.Npc.Object.Active = isThere;
        if (!isThere)
            return;
        WzAudioManager.get.PlaySound2D(AudioConstants.ShowNPC);
        if (code != dialog.AvatarId || Model == null)
            Enter(code = dialog.AvatarId!);
        (talks, readAt) = (false, Clock.RealNow + message.Length / ReadingSpeed);
        Move(forced: -1);
        if (Model != null)
            Speak(dialog.Message ?? "", message);
    }

    public void Step()
    {
        if (framesLeft > 0 && --framesLeft == 0)
            widget.SwitchDialogCanvasGroup.Alpha = 1;
        if (talks && Clock.RealNow >= readAt && Voice is not { IsSpeaking: true })
            EndSpeech();
    }

    /// <summary>Takes the speaker away.</summary>
    public void Leave()
    {
        (code, framesLeft, talks) = (null, 0, false);
        widget.Npc3DRenderer.ClearObjectToRender();
        widget.Npc.Object.Active = false;
    }

    public void BeSilent() => Voice?.StopLoadingAndPlaying();

    /// <summary>The widget goes; a line of somebody else may go on.</summary>
    public void Stop(string? key)
    {
        endHearing?.Invoke();
        Voice?.StopLoadingAndPlayingByCode(key ?? "");
    }

    // Most harbours have no service that speaks.
    static TTSManager? Voice => TTSManager.isInstantinated && RulesContext.Client.Config.Constants.tts_route != "" ? TTSManager.get : null;

    void Enter(string code)
    {
        (widget.SwitchDialogCanvasGroup.Alpha, framesLeft) = (0, SkipTimeRendererTargetImageFramesCount);
        var model = ArenaObjectsPool.get.request_object(code);
        widget.Npc3DRenderer.Object.Active = model != null;
        widget.Icon.Object.Active = model == null;
        widget.Npc3DRenderer.SetObjectToRender(model);
        if (model == null)
            widget.Icon.Uri = string.Format(IconsPath, code);
    }

    void Move(int forced) => Render3DRandomAnimationsController.PlayAvatarAnimations(Model, forced < 0 ? gesture : 0, forced < 0 && anyQuiet, forced);

    void Speak(string key, string message)
    {
        if (Voice is not { } voice)
            return;
        var (isOn, level, isRepeated) = (WzAudioManager.get.IsSoundOn(), FpsCounter.GetPingLevel(), TTSManager.SameAsLast(key));
        var speaks = level >= SlowestForVoice && isOn && message != "" && !isRepeated;
        wzLog.Debug(widget, $"Try TTS: {speaks} Sound On: {isOn} ping level: {level} empty msg: {message == ""} code: {key} same as last: {isRepeated}");
        voice.StopLoadingAndPlaying();
        if (!speaks)
            return;
        endHearing?.Invoke();
        endHearing = voice.SoundPlayed.Subscribe(EndSpeech);
        voice.LoadClip(message, key, () =>
        {
            talks = true;
            Move(Speaking);
        });
    }

    void EndSpeech()
    {
        talks = false;
        Render3DRandomAnimationsController.StopForcedAnimation(Model);
        Move(forced: -1);
    }
}
