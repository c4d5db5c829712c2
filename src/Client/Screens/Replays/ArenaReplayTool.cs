using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// The screen of a battle that is played back from its record. It hurries while nothing happens at the beginning, and takes its time from the first card
/// on, unless the player chooses a speed. At the end the arena comes to rest behind the result.
/// </summary>
public sealed class ArenaReplayTool : ToolBase
{
    /// <summary>Seconds in which the arena comes to rest.</summary>
    const float BULLET_TIME = 3;

    /// <summary>A card within so many milliseconds is waited for at the usual speed.</summary>
    const int DontChangeSpeedOnStartMs = 5000;

    const float Hurry = 4, MusicIn = 3, MusicOut = 1;

    readonly VorrakMapView battle;
    readonly BattleDisplay display;
    readonly BattleSounds sounds;
    readonly PaceHold pace = new();
    Job? bulletTime;
    bool isFilmed, speedIsChosen;

    public ArenaReplayTool(VorrakMapView view) : base(view)
    {
        (battle, display, sounds) = (view, new(this, view), new(view));
        HasForm<UIFormBattleStars>(shown: false);
        HasForm<UIFormPlayerInBattle>(display.SetupPlayers, shown: false);
        HasForm<UIFormAttackTimerVorrak>(clock =>
        {
            clock.Activate(true, replayMode: true);
            clock.SetupGameMode(battle.Replay?.battle_options ?? default);
        }, shown: false);
        HasForm<UIFormReplayButtons>(SetupButtons, shown: false);
        HasForm<UIFormCardsInReplay>(shown: false);
    }

    /// <summary>A tutorial of the lobby that allows certain forms only has no say here.</summary>
    public override bool CheckFormsInModel() => false;

    public override void AddForm(string name)
    {
        // Nobody has a table to lay the battle on. The form comes when it is asked for by name, and never with the others.
        if (name == nameof(UIFormARBattle))
            HasForm<UIFormARBattle>(form => form.ToReplayPos(), shown: false);
        base.AddForm(name);
    }

    public override void Initialize()
    {
        Subscribe(battle.FlyCompleted, OnArrived);
        Subscribe(battle.ReplayInited, OnBegun);
        Subscribe(() => battle.AIInst.CardDeployedEvent += OnCardPlayed, () => battle.AIInst.CardDeployedEvent -= OnCardPlayed);
        Subscribe(battle.TicksChanged, OnTicks);
        Subscribe(battle.TowerDestroyed, display.SendStars);
        Subscribe(battle.BattleEnded, OnEnded);
    }

    protected override void End()
    {
        JobHelper.kill_job(bulletTime);
        ResetSpeed();
        ReplayHelper.instance.StopCinematicReplay();
    }

    public void ResetSpeed() => pace.End();

    public void ChangeReplaySpeed(float speed)
    {
        pace.Begin(speed);
        if (!speedIsChosen)
            GetUIForm<UIFormReplayButtons>(buttons => buttons.SetCurrentSpeed(speed));
    }

    public void RefreshCards() => GetUIForm<UIFormCardsInReplay>(cards => cards.Refresh(battle));

    void SetupButtons(UIFormReplayButtons buttons)
    {
        Subscribe(buttons.CloseEvent, Leave);
        Subscribe(buttons.SpeedChangedEvent, speed =>
        {
            speedIsChosen = true;
            ChangeReplaySpeed(speed);
        });
    }

    void OnArrived()
    {
        isFilmed = ReplayHelper.instance.StartCameraFlyBy();
        if (isFilmed)
            return;
        ShowUIForm<UIFormAttackTimerVorrak>();
        ShowUIForm<UIFormReplayButtons>();
        ShowUIForm<UIFormCardsInReplay>();
        ShowUIForm<UIFormARBattle>();
    }

    void OnBegun()
    {
        if (!isFilmed)
        {
            ShowUIForm<UIFormPlayerInBattle>();
            // They stand on the plates.
            ShowUIForm<UIFormBattleStars>();
        }
        WzAudioManager.get.Crossfade(AudioConstants.builder, AudioConstants.battle, MusicIn);
        RefreshCards();
        if (!battle.HasDeployIn(DontChangeSpeedOnStartMs / battle.AIInst.TICK_LENGTH))
            ChangeReplaySpeed(Hurry);
    }

    void OnCardPlayed(int cardCode, ActorSide side)
    {
        if (!speedIsChosen)
        {
            ChangeReplaySpeed(1);
            speedIsChosen = true;
        }
        RefreshCards();
    }

    void OnTicks()
    {
        this.UpdateTimerMessages(battle);
        sounds.Update();
        display.ShowTime();
    }

    void OnEnded()
    {
        battle.BattleProcessorInst.FlushBattleLog();
        RemoveChildTool();
        ResetSpeed();
        RemoveAllForms();
        Open(new VorrakBattleResultTool(battle, offline: true, playAgain: PlayAgain));
        WzAudioManager.get.StopPlaylist(AudioConstants.battle, true, MusicOut);
        JobHelper.kill_job(bulletTime);
        bulletTime = Job.make(ComeToRest());
    }

    void PlayAgain()
    {
        if (battle.Replay is not { } replay)
            return;
        ReplayHelper.instance.PlayReplay(replay);
        WzAudioManager.get.RestoreArenaSoundsVolume();
    }

    void Leave()
    {
        battle.ToBuilder();
        Destroy();
    }

    IEnumerator<Wait?> ComeToRest()
    {
        var begin = Clock.RealNow;
        for (var passed = 0f; passed < BULLET_TIME; passed = (float)(Clock.RealNow - begin))
        {
            // Fast at first, and ever more gently.
            pace.Begin(MathF.Pow(1 - passed / BULLET_TIME, 3));
            yield return null;
        }
        pace.Begin();
    }
}
