/*
 * Flies the picture of a unit's card from the spot where the unit fell to a target object. Animate
 * sets the icon, stops a flight still under way and starts a job that moves the object frame by
 * frame, so two flights never pull at it together.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>The card of an offer: it flies from where its unit fell into the message about it.</summary>
public sealed class UIBattleEpicCardWidget : Component
{
    Job? job;

    public Image Icon = null!;
    public UIRect Root = null!;

    /// <summary>In seconds of real time.</summary>
    public float MovementDuration = 1;

    /// <summary>How much higher a flyer's card begins, in pixels.</summary>
    public float FlyingUnitsHeight = 3;

    public void Animate(BattleAchievement feat, SceneObject target)
    {
        // Without a config the unit counts as one on the ground, and its card starts with no lift.
        var height = SharedBattleTables.Actors.GetActorConfig(feat.ActorCode, 1)?.FlyingHeight ?? 0;
        FormUtility.SetImageFromAtlas(Icon, UIBattleAcheivementMessageWidget.IconOf(feat.ActorCode));
        JobHelper.kill_job(job);
        job = Job.make(Fly());

        IEnumerator<Wait?> Fly()
        {
            Object.Active = true;
            var from = VorrakCamera.get.OrthoCamera.ToScreen(MovingState.GetConvertedVectorFromInt2(feat.DestroyedPosition)).AsVector2();
            if (height > 0)
                from.Y += FlyingUnitsHeight;
            var camera = TopCamera.get.topCamera;
            for (var time = 0f; time < MovementDuration; time += Clock.UnscaledDelta)
            {
                // The sine starts fast and flattens out: after a third of the time it is sin 30° =
                // 0.5, half the way. The target is read anew each frame, so it may move meanwhile.
                var part = MathF.Sin(time / MovementDuration * MathF.PI / 2);
                if (Root.ScreenToWorld(Vector2.Lerp(from, camera.ToScreen(target.Position).AsVector2(), part), camera, out var place))
                    Object.Position = place;
                yield return null;
            }
            Object.Active = false;
        }
    }

    protected override void OnDestroyed() => JobHelper.kill_job(job);
}
