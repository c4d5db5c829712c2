using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows a string of crackers that lies on the ground and goes off one after the other.</summary>
public sealed class ArenaCarpetBombBulletViewController : ArenaBulletViewController
{
    Vector3 startPos, targetPos;
    float nextExplosionAt;
    int exploded;

    /// <summary>How many go off between the one at the start and the one at the end.</summary>
    public int ExplosionCountBetweenStartEnd;

    /// <summary>What walks from one to the next, and the places beside it where something goes off each time.</summary>
    public SceneObject MoveEmiterTransform = null!;
    public SceneObject[] ExplosionEmiterTransfomArray = [];

    /// <summary>How far from there it can be, in metres.</summary>
    public float RandomExplosionOffcet;

    /// <summary>What goes off; the first one so many metres over the ground.</summary>
    public ParticleSystem ExplosionPS = null!, MuzzlePS = null!, MuzzleBurnPS = null!;
    public float ExplosionUpOffcet;

    /// <summary>The crackers, one for each explosion. They lie there until it is their turn.</summary>
    public SceneObject[] Crackers = [];

    public string ExplosionName = "", FadeoutName = "";

    float Step => 1f / (ExplosionCountBetweenStartEnd + 1);

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        if (in_actorViewData is not { ActorObj: var actor })
            return;
        (startPos, targetPos) = (MovingState.GetConvertedVectorFromInt2(actor.DeployPos), TargetOf(actor));
        MoveTransform.Position = startPos;
        (nextExplosionAt, exploded) = (Step, 0);
        for (var i = 0; i < Crackers.Length; i++)
        {
            Crackers[i].Position = Vector3.Lerp(startPos, targetPos, i * Step);
            Crackers[i].Active = true;
        }
        Explode(startPos);
    }

    /// <summary>The string itself does not move. After a frame that took long several go off at once, each in its place.</summary>
    public override void UpdateMove(float tickProgress)
    {
        while (exploded <= ExplosionCountBetweenStartEnd && tickProgress >= nextExplosionAt)
        {
            Explode(Vector3.Lerp(startPos, targetPos, nextExplosionAt));
            nextExplosionAt += Step;
        }
    }

    public override void OnDeath()
    {
        // Whatever the last frames have passed over.
        UpdateMove(1);
        base.OnDeath();
        Explode(targetPos);
        foreach (var cracker in Crackers)
            cracker.Active = false;
        if (FadeoutName != "" && WzAudioManager.isInstantinated)
            WzAudioManager.get.PlaySoundAtPoint(FadeoutName, targetPos);
    }

    void Explode(Vector3 place)
    {
        MoveEmiterTransform.Position = place;
        if (exploded < Crackers.Length)
            Crackers[exploded].Active = false;
        exploded++;
        foreach (var point in ExplosionEmiterTransfomArray)
        {
            var at = point.Position + Lightning.Jitter(new(RandomExplosionOffcet, 0, RandomExplosionOffcet));
            Burst.At(MuzzlePS, at);
            Burst.At(MuzzleBurnPS, at);
            Burst.At(ExplosionPS, at + new Vector3(0, ExplosionUpOffcet, 0));
        }
        if (ExplosionName != "" && WzAudioManager.isInstantinated)
            WzAudioManager.get.PlaySoundAtPoint(ExplosionName, place);
    }
}
