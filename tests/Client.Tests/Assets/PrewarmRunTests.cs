/*
 * Runs PrewarmRun in a training battle for one side and checks the two files it writes: the
 * templates and the sounds each card asks for. The templates are then read back through
 * ArenaResourcesManager, which must report the same counts.
 */
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

public sealed class PrewarmRunTests : EngineTest
{
    const double EachTick = 1 / 20.0;

    [Theory]
    [InlineData(ActorSide.r, "50001_r")]
    [InlineData(ActorSide.b, "50001")]
    public void What_everybody_asks_for_alone_on_the_field_is_written_down(ActorSide side, string porter)
    {
        // The files are written and read by relative paths, so the whole process moves to a folder
        // of its own for the run.
        var folder = Environment.CurrentDirectory;
        Environment.CurrentDirectory = Directory.CreateTempSubdirectory("vantorel-prewarm").FullName;
        try
        {
            TrainingGround.Begin(1);
            Await(() => App.get.VorrakMapView is { BattleStarted: true });
            // All of them would take a minute.
            PrewarmRun.Run(side, code => code % 10 == 1);
            // The builder map being ready is the sign that the run is over and the files can be
            // read.
            Await(() => App.get.VorrakBuilderMapView is { Initialized: true }, EachTick);

            var (templates, sounds) = (Json.ParseMap(File.ReadAllText($"PrewarmRawData_{side}")), Json.ParseMap(File.ReadAllText("PrewarmSounds")));
            Assert.Equal(["1", "11", "150001", "150011"], templates.Keys.Take(4));
            Assert.Contains(porter, templates.Map("150001")!.Keys);
            // Must come before the next check, which asks for what was imported here.
            Assert.Equal(templates.Count, ArenaResourcesManager.get.ImportDependencies());
            Assert.Equal(templates.Map("150001")![porter],
                ArenaResourcesManager.get.GetActorPrefabDependencies("150001", $"{side}")!.Find(pair => pair.code == porter)!.count);
            // The first two keys, 1 and 11, are passed over; the rest are looked up as cards.
            // Those without an attack sound in the SoundBook are not held to one.
            foreach (var code in templates.Keys.Skip(2))
            {
                var attack = ArenaDeploySoundHolder.FormatName(SharedBattleTables.Cards.GetCardItem(int.Parse(code), 1)!.Name) + "_attack";
                if (SoundBook.Find(attack) != null)
                    Assert.Contains(attack, (List<object?>)sounds[code]!);
            }
        }
        finally
        {
            // Deletes the current folder, so this has to come before the old one is restored, or
            // the old one would be deleted.
            Directory.Delete(Environment.CurrentDirectory, recursive: true);
            Environment.CurrentDirectory = folder;
        }
    }
}
