using System.Numerics;

namespace Vorrak;

/// <summary>What the cues of clips bring: "land" dust, "hit" a star. Templates name such a list; those with no wishes take "crew".</summary>
public sealed class CueEffects
{
    /// <summary>Where an effect begins.</summary>
    public enum Place { Feet, Heart, Muzzle, Target }

    public List<CueEffect> On = [];

    public sealed class CueEffect
    {
        public string Cue = "";

        /// <summary>The code of its template. The other side gets the one that ends in "_r", if there is one.</summary>
        public string Effect = "";
        public Place At;

        /// <summary>A sound of its own, beside that of the attack.</summary>
        public string Sound = "";

        /// <summary>How large it is on somebody of middling size.</summary>
        public float Scale = 1;

        /// <summary>The radius for which it was made, in metres, if it shows how far an attack reaches; it is as large as that then.</summary>
        public float AreaRadius;

        internal void Play(Vector3 position, Quaternion rotation, float size, float roll, bool isEnemy)
        {
            if (Sound != "" && WzAudioManager.isInstantinated)
                WzAudioManager.get.PlaySoundAtPoint(Sound, position);
            if (AreaRadius == 0)
                size *= Crowd.instance.SizeOfBlow(position);
            Vorrak.Effect.Play(Effect, position, turn: rotation, scale: size * Scale, roll: roll, isEnemy: isEnemy);
        }
    }
}
