using Vantorel.Engine;

namespace Vorrak.Hangar;

/// <summary>The hangar without its screen.</summary>
class HangarShot : ShotScene
{
    public override string Name => "hangar";

    public override void Build()
    {
        Services.StartWithContent();
        App.Create();
        SceneRenderMgr.Init();
        Places.UseGameCamera(false);
        ArenaHangarMgr.Init();
        // The visitor is made after the services and the app are up, since one scene takes its
        // visitor out of the object pool. The view controller is read once the hangar is open.
        ArenaHangarMgr.instance.Open(MakeVisitor());
        Routines.Start(Steps(ArenaHangarMgr.instance.HangarVC!));
    }

    protected virtual IHangarVisitor MakeVisitor() => new HangarExample();

    protected virtual IEnumerator<Wait?> Steps(HangarViewController hangar)
    {
        // Makes this an iterator that ends at once, for a scene that shows the hangar at rest.
        yield break;
    }
}

/// <summary>His weapon hand is changed for another one, and raised; take several moments.</summary>
sealed class HangarHandShot : HangarShot
{
    public override string Name => "hangar-hand";

    protected override IEnumerator<Wait?> Steps(HangarViewController hangar)
    {
        hangar.SetViewState("l_arm", instantly: false, forced: false);
        yield return Wait.Game(1.4f);
        hangar.StartScenarioByActualView_Debug();
        // Leaves time for the hand to come off, since the preview appears after that.
        yield return Wait.Game(2.6f);
        hangar.ChangeGhostPart(155006);
        yield return Wait.Game(1);
        // The same card as in the preview is now put on. The effect below follows 6.8 seconds of
        // waiting after the start.
        hangar.ChangePart("l_arm", 155006);
        yield return Wait.Game(1.8f);
        hangar.MakePartUpgradeFX(HANGAR_ASSEMBLE_GROUP_TYPE_ENUM.L_HAND);
    }
}

/// <summary>The whole Captain goes down, others are thought of, and one comes up; take several moments.</summary>
sealed class HangarTorsoShot : HangarShot
{
    public override string Name => "hangar-torso";

    protected override IEnumerator<Wait?> Steps(HangarViewController hangar)
    {
        hangar.SetViewState("torso", instantly: false, forced: false);
        yield return Wait.Game(1.4f);
        hangar.StartScenarioByActualView_Debug();
        // Longer than for a hand, because both hands come off before the torso goes down.
        yield return Wait.Game(3);
        hangar.ChangeGhostPart(155004);
        yield return Wait.Game(1);
        hangar.ChangePart("torso", 155004);
    }
}

/// <summary>With "--live", testers try the Captain's parts.</summary>
sealed class HangarTryShot : HangarShot
{
    public override string Name => "hangar-try";

    protected override IHangarVisitor MakeVisitor()
    {
        var panel = ArenaObjectsPool.get.request_object(nameof(HangarDebugUI))!.Get<HangarDebugUI>()!;
        panel.Cards = new HangarExample().Cards;
        // The panel gets the parts' names here, besides the card codes above.
        panel.SetAllCurrentParts("55001", "ArenaCriusHeroArm", "ArenaHeroShieldArm");
        return panel;
    }

    protected override IEnumerator<Wait?> Steps(HangarViewController hangar)
    {
        hangar.SetViewState("l_arm", instantly: false, forced: false);
        yield break;
    }
}
