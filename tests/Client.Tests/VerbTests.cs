namespace Vantorel.Tests;

public class VerbTests
{
    [Theory]
    [InlineData(0, "--help")]
    [InlineData(0, "duel", "--help")]
    [InlineData(2, "dule")]
    [InlineData(2, "duel", "--sede", "1")]
    [InlineData(2, "--loud")]
    [InlineData(2, "--fps", "yes")]
    public void The_exit_code_tells_whether_the_call_was_right(int code, params string[] typed) => Assert.Equal(code, VerbRunner.Run(typed));

    [Fact]
    public void Only_one_game_at_a_time_has_a_data_folder()
    {
        var folder = Directory.CreateTempSubdirectory("vantorel-verb").FullName;
        using (new FolderClaim(folder))
            Assert.Throws<FolderInUseException>(() => new FolderClaim(folder));
        // Whoever starts again at once comes before the last game has ended.
        var ending = new FolderClaim(folder);
        _ = Task.Delay(100).ContinueWith(_ => ending.Dispose());
        new FolderClaim(folder, patience: TimeSpan.FromMinutes(1)).Dispose();
        // Whoever can't have it for another reason is not told to end a game that doesn't run.
        var lacks = Assert.Throws<IOException>(() => new FolderClaim(Path.Combine(folder, "game.lock")));
        Assert.Contains("can't write", lacks.Message);
        Directory.Delete(folder, recursive: true);
    }
}
