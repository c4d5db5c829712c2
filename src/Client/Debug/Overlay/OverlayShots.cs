namespace Vantorel;

/// <summary>Testers change shadows and shaders</summary>
sealed class LodHudShot : ScreenShot
{
    public override string Name => "screen-lod-hud";

    protected override void Show() => LodHUD.ShowLodHUD = true;
}
