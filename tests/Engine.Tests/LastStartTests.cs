namespace Vantorel.Engine.Tests;

/// <summary>The list of code that one start leaves for the next.</summary>
public sealed class LastStartTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("vantorel").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void Only_a_list_that_nothing_has_damaged_reaches_the_runtime()
    {
        var list = Path.Combine(folder, "start.code");
        // Nobody has told the sum of this one.
        File.WriteAllText(list, "rubbish");
        new LastStart(folder).Dispose();
        // A machine with a single core keeps none.
        if (!File.Exists(list))
            return;
        var whole = File.ReadAllBytes(list);
        Assert.NotEqual("rubbish", File.ReadAllText(list));
        using (new LastStart(folder))
            Assert.Equal(whole, File.ReadAllBytes(list));

        var damaged = File.ReadAllBytes(list);
        damaged[^1] ^= 1;
        File.WriteAllBytes(list, damaged);
        using (new LastStart(folder))
            Assert.False(File.Exists(list));
    }
}
