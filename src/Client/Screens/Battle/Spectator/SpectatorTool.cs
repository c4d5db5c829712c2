/*
 * Connects a live battle to the forms of a watcher. The constructor asks for the forms and wires
 * their own events; Initialize subscribes to the battle, whose events then drive the cards,
 * energy, clock, stars, emoticons and music. When the battle ends, the spectator form closes, a
 * last camera flight starts and the result tool opens over it. The flag hasEnded is shared by the
 * end of the battle and the landing of the stars, which can come in either order.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>The screen of somebody who watches a live battle: what both sides have played so far, and how they stand. Only emoticons can be sent.</summary>
public sealed class SpectatorTool : ToolBase
{
    const string LastFlight = "flyby_1";
    const float MusicFade = 1;

    readonly VorrakMapView battle;
    readonly BattleDisplay display;
    readonly FlyBy flyBy;
    bool hasMusic, hasEnded;

    public SpectatorTool(VorrakMapView view) : base(view)
    {
        (battle, display, flyBy) = (view, new(this, view), new(view));
        HasForm<UIFormSpectator>(form =>
        {
            Subscribe(form.CloseEvent, static () => App.get.SpectatorLeave("spectator_leave", 1, 0));
            form.Init(battle);
        }, canvasName: UIFormManager.MAIN_CANVAS);
        HasForm<UIFormBattleStars>(stars =>
        {
            Subscribe(stars.AllStarsOnPlaceEvent, CloseStarsWhenOver);
            display.ResetStars();
        }, canvasName: UIFormManager.MAIN_CANVAS);
        HasForm<UIFormEmoticons>(display.SetupEmoticons, canvasName: UIFormManager.MAIN_CANVAS);
    }

    /// <summary>A tutorial of the lobby that allows certain forms only has no say here.</summary>
    public override bool CheckFormsInModel() => false;

    public override void Initialize()
    {
        // CardDeployedEvent is a plain C# event, so it is passed as a pair of add and remove,
        // unlike the others.
        Subscribe(() => battle.AIInst.CardDeployedEvent += OnCardPlayed, () => battle.AIInst.CardDeployedEvent -= OnCardPlayed);
        Subscribe(battle.TowerDestroyed, display.SendStars);
        Subscribe(battle.StateRestored, display.ResetStars);
        Subscribe(battle.TicksChanged, OnTicks);
        Subscribe(battle.BattleEnded, OnEnded);
        Subscribe(battle.EmotionReceivedEvent, display.Receive);
        Subscribe(battle.NormalTick, OnNormalTick);
    }

    protected override void Ended() => flyBy.Stop();

    /// <summary>
    /// Our side is the one being followed, so a card of the other side goes to the opponent's row.
    /// </summary>
    void OnCardPlayed(int cardCode, ActorSide side) =>
        GetUIForm<UIFormSpectator>(form => form.DeployCard(cardCode, enemy: side != battle.GetOurSide()));

    void OnTicks()
    {
        // Ticks can arrive while the form is not there, for instance after OnEnded has closed it.
        if (GetForm<UIFormSpectator>() is not { } form)
            return;
        form.UpdateEnergy(battle.GetCardManagerBySide(battle.GetOurSide()).EnergyMgr.Energy);
        form.UpdateTimer(battle.TimeLeft(), battleStarted: true, battle.RealOvertimeWas());
    }

    // Whoever comes late has first to catch up, and then hears the music from where the battle is.
    void OnNormalTick()
    {
        if (hasMusic)
            return;
        hasMusic = true;
        var world = battle.AIInst;
        // The start position is the battle's age in seconds: tick 900 at 20 ticks a second gives
        // 45.
        WzAudioManager.get.Crossfade(AudioConstants.builder, AudioConstants.battle, MusicFade, world.CurrentTick / world.TicksPerSecond);
    }

    void OnEnded()
    {
        // Has to be set before CloseStarsWhenOver is called below, which does nothing without it.
        hasEnded = true;
        CloseFormProxy<UIFormSpectator>();
        flyBy.StartNamed(LastFlight);
        WzAudioManager.get.StopPlaylist(AudioConstants.battle, true, MusicFade);
        var settings = battle.BattleProcessorInst.GameSettings.BattleResultSettings;
        settings.DontShowVictoryText = true;
        GetUIForm<UIFormEmoticons>(emoticons => emoticons.SetupFormForBattleResultMode());
        Open(new VorrakBattleResultTool(battle, offline: true, placeEmoticons: PlaceEmoticons, settings: settings));
        // Stars that landed before the end have already raised their event, so it is also called
        // from here.
        CloseStarsWhenOver();
    }

    void PlaceEmoticons(Vector3 ours, Vector3 theirs)
    {
        flyBy.GoOnBehindResult();
        // The holder takes their place first, the reverse of the order in which the places arrive.
        GetUIForm<UIFormEmoticons>(emoticons => emoticons.SetupEmoticonsHolder(theirs, ours));
    }

    void CloseStarsWhenOver()
    {
        if (hasEnded)
            display.CloseStarsWhenLanded();
    }
}
