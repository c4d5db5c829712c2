using Vorrak;

namespace Vantorel.Tests;

public sealed class PrewarmRunTests : EngineTest
{
    const int Flarist = 150016;

    [Theory]
    [InlineData(ActorSide.r, "50016_r")]
    [InlineData(ActorSide.b, "50016")]
    public void What_a_card_asks_for_alone_on_the_field_is_written_down(ActorSide side, string body)
    {
        var folder = Environment.CurrentDirectory;
        Environment.CurrentDirectory = Directory.CreateTempSubdirectory("vantorel-prewarm").FullName;
        try
        {
            TrainingGround.Begin(1);
            Await(() => App.get.VorrakMapView is { BattleStarted: true });
            PrewarmRun.Run(side, code => code == Flarist);
            Await(() => !PrewarmRun.IsRunning);

            var templates = Json.ParseMap(File.ReadAllText($"PrewarmRawData_{side}"));
            Assert.Equal([$"{Flarist}"], templates.Keys);
            Assert.Contains(body, templates.Map($"{Flarist}")!.Keys);
            var sounds = (List<object?>)Json.ParseMap(File.ReadAllText("PrewarmSounds"))[$"{Flarist}"]!;
            Assert.Contains("Flarist_attack", sounds);
        }
        finally
        {
            Directory.Delete(Environment.CurrentDirectory, recursive: true);
            Environment.CurrentDirectory = folder;
        }
    }
}
