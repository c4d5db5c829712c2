using Vantorel.Engine;
using Outcome = Vorrak.UIFormVorrakBattleResult.BattleResult;

namespace Vorrak;

/// <summary>The winner colours the night: gives sky, ribbon, pennants and both Captains the look of one way in which a battle can end.</summary>
public sealed class ResultEvening : Component
{
    public ColorWash Sky = null!;
    public Image Ribbon = null!;
    public ResultCaptain OurCaptain = null!, EnemyCaptain = null!;

    /// <summary>Lets the sky change and the lamps light up.</summary>
    public ClipPlayer Lighting = null!;

    public List<Look> Looks = [];

    /// <summary>The Captains come and wait for the verdict.</summary>
    public void Prepare()
    {
        OurCaptain.Enter();
        EnemyCaptain.Enter();
    }

    public void Show(Outcome ourResult)
    {
        if (Looks.Find(look => look.Result == ourResult) is not { } look)
            return;
        (Sky.Next, Ribbon.Sprite) = (look.Sky, look.Ribbon);
        foreach (var decoration in look.Decorations)
            decoration.Active = true;
        Lighting.Play();
        OurCaptain.Play(look.OurClip);
        EnemyCaptain.Play(look.EnemyClip);
    }

    public sealed class Look
    {
        public Outcome Result;
        public Gradient Sky = new();
        public Sprite Ribbon = null!;
        public List<SceneObject> Decorations = [];

        /// <summary>What the Captains do.</summary>
        public string OurClip = "", EnemyClip = "";
    }
}
