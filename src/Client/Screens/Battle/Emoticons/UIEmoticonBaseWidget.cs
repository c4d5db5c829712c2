using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Something that players can show each other in a battle: an entry of the picker, and what is seen over a tower.</summary>
public class UIEmoticonBaseWidget : UIBase
{
    public Emotions Emoticon;
    public UISelectableItem Button = null!;
    public CanvasGroup AlphaGroup = null!;
    public ClipPlayer AppearanceController = null!;

    /// <summary>Point at who says it; in the picker there is nobody.</summary>
    public List<Image> Arrows = [];

    /// <summary>Clips that let it come and go over a tower.</summary>
    public string ShowEmoticonToSendAnimationId = "", ShowReceivedEmoticonAnimationId = "", ShowReceivedEmoticonRightAnimationId = "";

    Job? show;
    Action? completed;

    /// <summary>Sounds when the player sends it, and when somebody else does.</summary>
    public string SoundName => Emoticon switch
    {
        Emotions.GoodLuck => AudioConstants.EmoticonGL,
        Emotions.Hmm => AudioConstants.EmoticonHmm,
        Emotions.GoodGame => AudioConstants.EmoticonGG,
        Emotions.Grrr => AudioConstants.EmoticonGRR,
        Emotions.Oops => AudioConstants.EmoticonOops,
        Emotions.Thanks => AudioConstants.EmoticonThanks,
        Emotions.Lol => AudioConstants.EmoticonLoL,
        _ => "",
    };

    public virtual string ReceivedSoundName => AudioConstants.EmotionTextReceived;

    /// <summary>Shows who says it. Words alone point at him, unless he only watches.</summary>
    /// <param name="sender">The name of a spectator.</param>
    public virtual void Dress(bool our, string? sender) => Arrows.ForEach(arrow => arrow.Object.Active = sender == null);

    public void ShowEmoticonToSend(Action? completedCallback) => Play(ShowEmoticonToSendAnimationId, completedCallback);

    public void ShowReceivedEmoticon(bool mirrored, Action? completedCallback) =>
        Play(mirrored ? ShowReceivedEmoticonRightAnimationId : ShowReceivedEmoticonAnimationId, completedCallback);

    /// <summary>Puts it over a tower, still unseen.</summary>
    public void PlaceIn(UIRect holder, float scale)
    {
        Object.SetParent(holder.Object, keepWorld: false);
        (rectTransform.AnchorMin, rectTransform.AnchorMax) = (new Vector2(0.5f), new Vector2(0.5f));
        rectTransform.AnchoredPosition = Vector2.Zero;
        Object.LocalScale = new(scale);
        // Cards must still be played under it.
        (AlphaGroup.Alpha, AlphaGroup.BlocksPointer) = (0, false);
        Object.Active = true;
    }

    public void Localize() => Button.Text = Emoticon switch
    {
        Emotions.GoodLuck => GlobalConstants.FormEmoticonsConstants.GoodLuck,
        Emotions.Hmm or Emotions.MsgHmm => GlobalConstants.FormEmoticonsConstants.Hmm,
        Emotions.GoodGame => GlobalConstants.FormEmoticonsConstants.GoodGame,
        Emotions.Grrr or Emotions.MsgGrrr => GlobalConstants.FormEmoticonsConstants.Grrr,
        Emotions.Oops or Emotions.MsgOops => GlobalConstants.FormEmoticonsConstants.Oops,
        Emotions.Thanks => GlobalConstants.FormEmoticonsConstants.Thanks,
        Emotions.WellPlayed or Emotions.MsgWellPlayed => GlobalConstants.FormEmoticonsConstants.WellPlayed,
        Emotions.Lol => GlobalConstants.FormEmoticonsConstants.LoL,
        _ => "",
    };

    protected override void OnEnabled() => Localize();

    // Whoever waits for the end must hear of it in any case, or nothing could be shown there any more.
    protected override void OnDisabled()
    {
        JobHelper.kill_job(show);
        End();
    }

    void Play(string clip, Action? whenCompleted)
    {
        JobHelper.kill_job(show);
        End();
        completed = whenCompleted;
        show = Job.make(Steps());

        IEnumerator<Wait?> Steps()
        {
            AppearanceController.Stop();
            yield return null;
            AppearanceController.Play(clip);
            do
                yield return null;
            while (AppearanceController.IsPlaying);
            End();
        }
    }

    void End()
    {
        var callback = completed;
        completed = null;
        callback?.Invoke();
    }
}
