using Vantorel.Engine;

namespace Vorrak;

/// <summary>Ends a battle on the screen: its forms go, the result is reported and shown.</summary>
sealed class BattleClosing(MainVorrakTool tool)
{
    const float MusicFade = 1;

    /// <summary>The last light is seen going out before the result covers it.</summary>
    const float LastLook = 1.5f;

    Job? job;

    public bool HasBegun { get; private set; }

    public void Begin()
    {
        HasBegun = true;
        tool.RemoveChildTool();
        tool.HideDeployBorder();
        tool.CloseFormProxy<UIFormDeployVorrak>();
        tool.CloseFormProxy<UIFormAttackTimerVorrak>();
        tool.CloseFormProxy<UIFormAttackButtonsVorrak>();
        job = Job.make(Steps());
    }

    public void Stop() => JobHelper.kill_job(job);

    public void Leave()
    {
        if (!VorrakMapView.OfflineMode && !tool.Battle.ReplayMode)
        {
            wzLog.InfoOnce(nameof(MainVorrakTool), "There is no search for opponents yet that could be left.");
            return;
        }
        tool.Battle.ToBuilder();
        tool.Destroy();
    }

    IEnumerator<Wait?> Steps()
    {
        yield return null;
        tool.Battle.BattleProcessorInst.FlushBattleLog();
        yield return Wait.Real(LastLook);
        WzAudioManager.get.StopPlaylist(AudioConstants.battle, true, MusicFade);
        if (tool.Battle.BattleProcessorInst.GameSettings.DontShowResults)
        {
            tool.Destroy();
            App.get.ToBuilder();
            yield break;
        }
        var result = new VorrakBattleResultTool(tool.Battle);
        result.SetupTool();
        tool.AddChildTool(result);
    }
}
