using System.Diagnostics;
using Vantorel.Engine;

namespace Vantorel.Tests;

public sealed class NetworkTests : EngineTest
{
    [Fact]
    public void The_program_logs_in_to_its_own_server_and_says_goodbye()
    {
        Device.DataFolder = Directory.CreateTempSubdirectory("vantorel-net").FullName;
        Services.Start();
        ContentParts.Read().Fill(RulesContext.Client.Config);
        App.Create();
        Network.Begin();
        var start = Stopwatch.StartNew();
        while (!Network.Connection.SfStateMachingInOkState && start.Elapsed.TotalSeconds < 60)
        {
            Frames(1, 1 / 60.0);
            // The server lives in real time.
            Thread.Sleep(TimeSpan.FromSeconds(1 / 60.0));
        }
        Assert.True(Network.Connection.SfStateMachingInOkState);
        Network.End();
        Assert.Empty(Directory.GetFiles(Device.DataFolder, "*-wal"));
        Directory.Delete(Device.DataFolder, recursive: true);
    }
}
