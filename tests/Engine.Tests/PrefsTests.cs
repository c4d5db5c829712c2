/*
 * Checks that preferences survive from one run to the next in a JSON file below Device.DataFolder.
 * The constructor points that folder at a new temporary one and resets Prefs, so that nothing is
 * left in memory. A test then sets and saves values, resets again to stand for the next start, and
 * reads from the file. Dispose gives the old folder back.
 */
namespace Vantorel.Engine.Tests;

/// <summary>What the preferences keep from one run to the next.</summary>
[Collection("engine")]
public sealed class PrefsTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("vantorel").FullName;
    /// <summary>
    /// Field initializers run before the constructor body, so this still reads the folder that was
    /// set before the test.
    /// </summary>
    readonly string before = Device.DataFolder;

    public PrefsTests()
    {
        Device.DataFolder = folder;
        Prefs.Reset();
    }

    /// <summary>
    /// Inside this class the name hides System.IO.File, which is why the tests write that one out
    /// in full.
    /// </summary>
    string File => Path.Combine(folder, "preferences.json");

    public void Dispose()
    {
        MainLoop.Reset();
        Device.DataFolder = before;
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Every_value_comes_back_as_it_was_kept()
    {
        Prefs.Set("whole", -7);
        // A float without a fraction must stay a float in the file: GetInt("round", 5) below gets
        // its default and not 3.
        Prefs.Set("round", 3f);
        Prefs.Set("small", 1.17549435E-38f);
        Prefs.Set("text", "ß \"\n");
        Prefs.Set("gone", 1);
        Prefs.Delete("gone");
        Prefs.Save();
        Prefs.Reset();
        Assert.Equal((-7, 3f, 1.17549435E-38f, "ß \"\n"), (Prefs.GetInt("whole"), Prefs.GetFloat("round"), Prefs.GetFloat("small"), Prefs.GetString("text")));
        // Each value has one kind only, and whoever asks for another gets the default.
        Assert.Equal((false, 5, 5f), (Prefs.Has("gone"), Prefs.GetInt("round", 5), Prefs.GetFloat("whole", 5)));
    }

    [Fact]
    public void A_change_outlives_a_program_that_dies_soon_after()
    {
        Prefs.Set("coins", 3);
        // Save is not called here, so the file can come from SaveSoon alone. It is asked again and
        // again because one call need not write at once.
        Assert.True(SpinWait.SpinUntil(() =>
        {
            Prefs.SaveSoon();
            return System.IO.File.Exists(File);
        }, TimeSpan.FromSeconds(30)));
        Prefs.Reset();
        Assert.Equal(3, Prefs.GetInt("coins"));
    }

    [Fact]
    public void A_write_that_fails_leaves_the_old_values()
    {
        Prefs.Set("coins", 3);
        Prefs.Save();
        // Where the new file would be written nothing can be.
        Directory.CreateDirectory(File + ".new");
        Prefs.Set("coins", 4);
        // This Save must fail quietly and leave the file with 3 whole; Reset then drops the 4 from
        // memory.
        Prefs.Save();
        Prefs.Reset();
        Assert.Equal(3, Prefs.GetInt("coins"));
    }

    [Fact]
    public void What_could_not_be_written_is_written_when_it_can_be()
    {
        Directory.CreateDirectory(File + ".new");
        Prefs.Set("coins", 4);
        Prefs.Save();
        Directory.Delete(File + ".new");
        // Nothing was set since the failed Save, so a failure must not mark the values as written.
        Prefs.Save();
        Prefs.Reset();
        Assert.Equal(4, Prefs.GetInt("coins"));
    }

    [Fact]
    public void The_last_moment_of_the_program_is_kept_too()
    {
        new SceneObject("Screen").Add<LastWord>();
        // Quit comes before Run, so the loop ends by itself. OnDestroyed sets the value during
        // that end, and nobody here saves it: Run has to write after the objects are destroyed.
        MainLoop.Quit();
        MainLoop.Run();
        Prefs.Reset();
        Assert.Equal(5, Prefs.GetInt("coins"));
    }

    sealed class LastWord : Component
    {
        protected override void OnDestroyed() => Prefs.Set("coins", 5);
    }

    [Fact]
    public void Damaged_preferences_are_set_aside_and_the_game_goes_on()
    {
        // The closing brace is missing, so even the readable 3 is given up and the default 0 comes
        // back.
        System.IO.File.WriteAllText(File, "{\"coins\": 3");
        Assert.Equal(0, Prefs.GetInt("coins"));
        Assert.True(System.IO.File.Exists(File + ".damaged"));
        Prefs.Set("coins", 4);
        Prefs.Save();
        Prefs.Reset();
        Assert.Equal(4, Prefs.GetInt("coins"));
    }

    [Fact]
    public void What_no_preference_can_be_is_left_out_and_the_others_stay()
    {
        System.IO.File.WriteAllText(File, """{"coins": 3, "seen": true, "far": 12345678901, "none": null}""");
        // Setting a value must read the file first, or Save would write "name" without "coins".
        // 12345678901 is beyond the range of an int and is dropped, not cut down.
        Prefs.Set("name", "Pip");
        Prefs.Save();
        Prefs.Reset();
        Assert.Equal((3, "Pip", false, false), (Prefs.GetInt("coins"), Prefs.GetString("name"), Prefs.Has("seen"), Prefs.Has("far")));
    }

    [Fact]
    public void The_device_keeps_its_identifier()
    {
        var id = Device.Id;
        // As in the next run, it is read from the folder.
        Device.DataFolder = folder;
        Assert.Equal(id, Device.Id);
    }
}
