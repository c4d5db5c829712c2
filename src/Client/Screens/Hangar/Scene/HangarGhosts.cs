/*
 * Previewed parts are pooled bodies drawn with one shared property block. CreateGhost() fills that
 * block if it is empty, builds the bodies and starts two routines, one for the opacity and one for
 * the sweeping line. The routines write into the block and raise a flag, and Show() then hands the
 * block on to the bodies, so the movement is seen as Show() is called. A fade out ends in
 * ClearAllGhostParts(), which empties the block so that the next preview begins from nothing
 * again.
 */
using System.Numerics;
using Vantorel.Engine;
using static Vorrak.Hangar.HangarViewController;

namespace Vorrak.Hangar;

/// <summary>
/// Shows the parts from which the player chooses where they would sit, as bodies of light. All of them share their colours, the opacity with
/// which they come and go, and a bright line that sweeps over them.
/// </summary>
sealed class HangarGhosts(HangarViewController hangar, HangarHero hero)
{
    static readonly int fillUp = Shaders.Id("_FillUp"), fillDown = Shaders.Id("_FillDown"), rimUp = Shaders.Id("_RimUp"), rimDown = Shaders.Id("_RimDown"),
        heightRemap = Shaders.Id("_HeightRemap"), scanlineValue = Shaders.Id("_ScanlineValue"), scanlineWide = Shaders.Id("_ScanlineWide");

    /// <summary>
    /// Empty means that no preview is under way: ClearAllGhostParts() empties it, and BeginLook()
    /// fills it before the first body is made.
    /// </summary>
    readonly PropertyBlock look = new();
    GhostPart? torso, left, right;
    /// <summary>
    /// The value last written into the block, kept so that a new fade can start from where the old
    /// one was stopped.
    /// </summary>
    float opacity;
    /// <summary>
    /// Raised by SetOpacity() and SetScanline(), lowered by Show().
    /// </summary>
    bool hasChanged;
    Routine? fade, sweep;

    /// <summary>Shows the parts that are there now, on the way to others.</summary>
    public void CreateGhost(HANGAR_ASSEMBLE_GROUP_TYPE_ENUM group, string? torsoName, string? leftName, string? rightName)
    {
        if (look.IsEmpty)
            BeginLook();
        // The torso has to come before the hands, because in the TORSO group Attach() hangs them
        // on its links. With L_HAND the torso and the right hand are left out, with R_HAND the
        // torso and the left one.
        if (group == HANGAR_ASSEMBLE_GROUP_TYPE_ENUM.TORSO)
            CreateTorso(torsoName);
        if (group != HANGAR_ASSEMBLE_GROUP_TYPE_ENUM.R_HAND)
            CreateHand(group, HAND_TYPE_ENUM.LEFT, leftName);
        if (group != HANGAR_ASSEMBLE_GROUP_TYPE_ENUM.L_HAND)
            CreateHand(group, HAND_TYPE_ENUM.RIGHT, rightName);
        StartGhostFadeRoutine(GHOST_FADE_TYPE_ENUM.FADEIN);
        StartGhostScanlineRoutine();
    }

    /// <summary>The new one is there at once, as clearly as the old one was.</summary>
    public void ChangeGhostPart(HANGAR_ASSEMBLE_GROUP_TYPE_ENUM group, string name)
    {
        if (look.IsEmpty)
            BeginLook();
        // For TORSO this lets go of the hands without clearing them, so that both can be hung on
        // the new body below.
        ClearGhostPart(group);
        if (group == HANGAR_ASSEMBLE_GROUP_TYPE_ENUM.TORSO)
        {
            CreateTorso(name);
            Attach(left, HAND_TYPE_ENUM.LEFT, group);
            Attach(right, HAND_TYPE_ENUM.RIGHT, group);
        }
        else
            CreateHand(group, group == HANGAR_ASSEMBLE_GROUP_TYPE_ENUM.L_HAND ? HAND_TYPE_ENUM.LEFT : HAND_TYPE_ENUM.RIGHT, name);
        StartGhostScanlineRoutine();
    }

    public void ClearGhostPart(HANGAR_ASSEMBLE_GROUP_TYPE_ENUM group)
    {
        switch (group)
        {
            case HANGAR_ASSEMBLE_GROUP_TYPE_ENUM.L_HAND:
                left?.Clear();
                left = null;
                break;
            case HANGAR_ASSEMBLE_GROUP_TYPE_ENUM.R_HAND:
                right?.Clear();
                right = null;
                break;
            default:
                // The hands hang on the torso and would go to the pool with it. They keep their
                // place in the world until Attach() gives them another.
                left?.UnlinkFromTransform();
                right?.UnlinkFromTransform();
                torso?.Clear();
                torso = null;
                break;
        }
    }

    public void ClearAllGhostParts()
    {
        // Hands go first, each to the pool by itself, so nothing hangs on the torso when its turn
        // comes.
        ClearGhostPart(HANGAR_ASSEMBLE_GROUP_TYPE_ENUM.L_HAND);
        ClearGhostPart(HANGAR_ASSEMBLE_GROUP_TYPE_ENUM.R_HAND);
        ClearGhostPart(HANGAR_ASSEMBLE_GROUP_TYPE_ENUM.TORSO);
        // FadeOut() comes here as its last step, so the routine stopped may be the one that is
        // calling.
        fade?.Stop();
        sweep?.Stop();
        look.Clear();
        opacity = 0;
    }

    /// <summary>Lets them come or go. Who cannot be seen any more is cleared away.</summary>
    public void StartGhostFadeRoutine(GHOST_FADE_TYPE_ENUM type)
    {
        // Two fades at once would both write the opacity. A fade in that is turned round at 0.4
        // goes out from 0.4, and needs 0.4 of FadoutTime.
        fade?.Stop();
        fade = Routines.Start(type == GHOST_FADE_TYPE_ENUM.FADEIN ? FadeIn() : FadeOut(), hangar);
    }

    public void StartGhostScanlineRoutine()
    {
        sweep?.Stop();
        sweep = Routines.Start(SweepOver(), hangar);
    }

    /// <summary>Once a frame at most they get what has changed.</summary>
    public void Show()
    {
        if (!hasChanged)
            return;
        hasChanged = false;
        torso?.UpdateRenders(look);
        left?.UpdateRenders(look);
        right?.UpdateRenders(look);
    }

    GhostParamsHolder Params => hangar.GhostParams;

    void BeginLook()
    {
        look.Set(fillUp, Params.FillColorUp);
        look.Set(fillDown, Params.FillColorDown);
        look.Set(rimUp, Params.RimColorUp);
        look.Set(rimDown, Params.RimColorDown);
        look.Set(heightRemap, new Vector4(Params.HeightGradientRange, 0, 1));
        look.Set(scanlineWide, Params.ScanlineWide);
        // The line stands at the start of its range until the sweep moves it.
        look.Set(scanlineValue, Params.ScanlineValueRange.X);
        look.Set(ShaderPropertyIDHolder.Opacity, opacity = 0);
    }

    void CreateTorso(string? name)
    {
        torso = new(name, look);
        torso.LinkToTransform(new(hangar.GhostTorsoLinkTr, default, Quaternion.Identity));
    }

    void CreateHand(HANGAR_ASSEMBLE_GROUP_TYPE_ENUM group, HAND_TYPE_ENUM hand, string? name)
    {
        var made = new GhostPart(name, look);
        if (hand == HAND_TYPE_ENUM.LEFT)
            left = made;
        else
            right = made;
        Attach(made, hand, group);
    }

    // Where only a hand is changed, the Captain himself is still there.
    void Attach(GhostPart? part, HAND_TYPE_ENUM hand, HANGAR_ASSEMBLE_GROUP_TYPE_ENUM group) =>
        part?.LinkToTransform(group == HANGAR_ASSEMBLE_GROUP_TYPE_ENUM.TORSO
            ? torso?.GetLinkTransformForHand(hand, hangar.HandsSpread) ?? default
            : hero.ShoulderOf(hand));

    IEnumerator<Wait?> FadeIn()
    {
        // With a FadinTime of 0.5 and frames of 0.1 each frame adds 0.2, so a fade from 0 shows
        // about 0, 0.2, 0.4, 0.6 and 0.8.
        for (var part = opacity; part < 1; part += Clock.Delta / Params.FadinTime)
        {
            SetOpacity(part);
            yield return null;
        }
        // The loop ends at 1 or beyond without showing it, so the full opacity is set here
        // exactly.
        SetOpacity(1);
    }

    IEnumerator<Wait?> FadeOut()
    {
        for (var part = opacity; part > 0; part -= Clock.Delta / Params.FadoutTime)
        {
            SetOpacity(part);
            yield return null;
        }
        ClearAllGhostParts();
    }

    IEnumerator<Wait?> SweepOver()
    {
        // Goes round until the routine is stopped, by a new sweep or by ClearAllGhostParts().
        while (true)
        {
            for (var part = 0f; part < 1; part += Clock.Delta / Params.ScanlineTimelenght)
            {
                SetScanline(part);
                yield return null;
            }
            // Back to the start for the pause, or the line would stand still near the end of its
            // way.
            SetScanline(0);
            yield return Wait.Game(Params.ScanlineWaitPeriod);
        }
    }

    void SetOpacity(float value)
    {
        look.Set(ShaderPropertyIDHolder.Opacity, opacity = value);
        hasChanged = true;
    }

    void SetScanline(float part)
    {
        // A part of 0 gives X and 1 gives Y. With a range from -1 to 3, a part of 0.25 puts the
        // line at 0.
        look.Set(scanlineValue, float.Lerp(Params.ScanlineValueRange.X, Params.ScanlineValueRange.Y, part));
        hasChanged = true;
    }

    /// <summary>One part that is only thought of. Where a template is missing there is nothing to be seen.</summary>
    sealed class GhostPart
    {
        readonly SceneObject? body;
        readonly List<Renderer> renderers = [];

        public GhostPart(string? name, PropertyBlock look)
        {
            body = ArenaObjectsPool.get.request_object(name + GlobalConstants.GHOST_SUFIX);
            HangarHero.SetDensity(body, ModelDensity.Normal);
            body?.GetAllBelow(renderers);
            // A body made in the middle of a preview takes on the present opacity at once, without
            // waiting for Show().
            UpdateRenders(look);
        }

        /// <summary>
        /// Without a body, or without an ArenaGhostHeroViewController on it, the place has no
        /// anchor. The spread turns the left hand by its negative and the right hand by its
        /// positive value.
        /// </summary>
        public HangarHero.Place GetLinkTransformForHand(HAND_TYPE_ENUM hand, float spread) => body?.Get<ArenaGhostHeroViewController>() is not { } places
            ? new(null, default, Quaternion.Identity)
            : hand == HAND_TYPE_ENUM.LEFT
                ? HangarHero.Shoulder(places.LeftHandLink, places.LeftHandLinkRotation, -spread)
                : HangarHero.Shoulder(places.RightHandLink, places.RightHandLinkRotation, spread);

        public void UpdateRenders(PropertyBlock look)
        {
            foreach (var renderer in renderers)
                renderer.SetBlock(look);
        }

        public void LinkToTransform(HangarHero.Place place) => ArenaHeroPreviewHelper.LinkObjectToTransform(body, place.Anchor, place.Offset, place.Rotation);

        public void UnlinkFromTransform() => body?.SetParent(null, keepWorld: true);

        public void Clear()
        {
            // The body is lent out again by the pool, so the shared look, the parent and the
            // density for near views are all taken off before it goes back.
            foreach (var renderer in renderers)
                renderer.SetBlock(null);
            UnlinkFromTransform();
            HangarHero.SetDensity(body, ModelDensity.Battle);
            ArenaObjectsPool.get.return_object_to_pool(body);
        }
    }
}
