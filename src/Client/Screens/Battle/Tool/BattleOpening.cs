namespace Vorrak;

/// <summary>Brings up the forms of a battle when it has begun.</summary>
sealed class BattleOpening(MainVorrakTool tool)
{
    const float MusicFade = 3;

    /// <summary>The forms have come.</summary>
    public bool IsDone { get; private set; }

    public void Begin()
    {
        IsDone = true;
        ShowBattleForms();
        WzAudioManager.get.Crossfade(AudioConstants.builder, AudioConstants.battle, MusicFade);
    }

    public void ShowBattleForms()
    {
        if (DebugTool.ShowFormBattleResultOnBattleStart)
            return;
        tool.ShowUIForm<UIFormAttackTimerVorrak>(UIFormManager.MAIN_CANVAS);
        tool.ShowUIForm<UIFormAttackButtonsVorrak>(UIFormManager.TOP_CANVAS);
        tool.ShowUIForm<UIFormDeployVorrak>(UIFormManager.MAIN_CANVAS);
        tool.RefreshCards(false);
        tool.GetUIForm<UIFormDeployVorrak>(hand => hand.Activate(!tool.Battle.BattleManager.Spectator));
        tool.GetUIForm<UIFormAttackTimerVorrak>(clock => clock.Activate(true, tool.Battle.ReplayMode));
    }
}
