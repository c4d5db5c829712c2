/*
 * Checks how PlayerPrefs finds a value among several forms of its key and how it keeps enciphered
 * texts. The tests put older forms straight into the shared store, then read and write through
 * prefs, so both must look at the same PassingPreferences. xUnit builds the class anew for each
 * test, which gives each one an empty store and a new cipher key.
 */
namespace Vantorel.Tests;

public class PlayerPrefsTests
{
    readonly PassingPreferences store = new();
    readonly PlayerPrefs prefs;

    public PlayerPrefsTests() => prefs = new PlayerPrefs(store, new ProtocolCipher(ProtocolCipher.NewKey()), "device");

    [Fact]
    public void Older_forms_of_a_key_are_read_until_it_is_written_again()
    {
        store.Set("volume", 0.25f);
        Assert.Equal((0.25f, 0.25f, 0.25f), (prefs.GetFloat("volume"), prefs.GetFloat("volume", 1), prefs.GetFloatValue("volume")));
        Assert.False(prefs.HasKey("volume"));
        // The form with the device's name in front wins over the plain one: 0.5 is read from here
        // on, not 0.25.
        store.Set("device_volume", 0.5f);
        Assert.True(prefs.HasKey("volume"));
        prefs.SetFloat("volume", 0.75f);
        Assert.Equal(0.75f, prefs.GetFloat("volume"));
        prefs.DeleteKey("volume");
        // Deleting uncovers the device form, 0.5, while the plain entry is gone.
        Assert.Equal((0.5f, false), (prefs.GetFloat("volume"), store.Has("volume")));
    }

    [Fact]
    public void An_empty_text_lets_older_ones_through()
    {
        Assert.Equal("", prefs.GetString("name"));
        store.Set("name", "old");
        prefs.SetString("name", "");
        Assert.Equal("old", prefs.GetString("name"));
        Assert.Equal((7, null), (prefs.GetInt("missing", 7), prefs.GetIntValue("missing")));
    }

    [Fact]
    public void An_enciphered_value_is_never_lost_to_a_failure()
    {
        prefs.SetStringEncrypted("id", "player");
        var kept = store.GetString("fix_id", "");
        Assert.Matches("^[0-9a-f]{32}$", kept);
        Assert.Equal("player", prefs.GetStringEncrypted("id"));
        // Without a cipher the write fails, and the text stored before has to survive it.
        new PlayerPrefs(store).SetStringEncrypted("id", "nobody can encipher this");
        Assert.Equal("player", prefs.GetStringEncrypted("id"));
        store.Set("fix_id", "no digits");
        Assert.Null(prefs.GetStringEncrypted("id"));
        prefs.SetStringEncrypted("id", "player");
        prefs.SetStringEncrypted("id", "");
        Assert.Null(prefs.GetStringEncrypted("id"));
        Assert.Null(prefs.GetStringEncrypted("missing"));
    }
}
