/*
 * Checks encrypted files, the secrets file, line files and the claim on a folder, all on a real
 * disk. Each test gets a new temporary folder, which Dispose deletes. The callback given to
 * EncryptedFile counts in fullDisks how often a failed write was reported. Secrets are mostly read
 * through a new Secrets object, so no answer can come from an earlier object's fields. Faults are
 * staged with torn files, or with folders and files that stand in each other's place.
 */
namespace Vantorel.Tests;

public sealed class FileTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("vantorel").FullName;
    readonly EncryptedFile files;
    int fullDisks;

    public FileTests() => files = new(new ProtocolCipher(ProtocolCipher.NewKey()), () => fullDisks++);

    /// <summary>
    /// The folder "below" does not exist at first, so SaveData has to create it. The name hides
    /// System.IO.Path, which is therefore written in full elsewhere.
    /// </summary>
    string Path => System.IO.Path.Combine(folder, "below", "file");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void A_text_survives_in_its_file()
    {
        Assert.Null(files.LoadData(Path));
        Assert.True(files.SaveData(Path, "é"));
        // One short character takes exactly 16 bytes, a single cipher block with nothing stored
        // beside it.
        Assert.Equal(16, new FileInfo(Path).Length);
        Assert.Equal("é", files.LoadData(Path));
        Assert.Equal(FileUtil.GetMD5HashFromFile(Path), CryptoUtils.GetMd5FromBytes(File.ReadAllBytes(Path)));
        // Saving an empty text deletes the file, and a missing file then has the MD5 of zero
        // bytes.
        Assert.True(files.SaveData(Path, ""));
        Assert.False(File.Exists(Path));
        Assert.Equal("d41d8cd98f00b204e9800998ecf8427e", FileUtil.GetMD5HashFromFile(Path));
    }

    // A folder in the place of the new content stands for a full disk and for a crash in the middle of a write.
    [Fact]
    public void A_failed_write_keeps_the_old_content()
    {
        files.SaveData(Path, "old");
        // What a crash left in the .new file is ignored by LoadData and overwritten by the next
        // save.
        File.WriteAllText(Path + ".new", "half a fi");
        Assert.Equal("old", files.LoadData(Path));
        Assert.True(files.SaveData(Path, "newer"));
        Directory.CreateDirectory(Path + ".new");
        Assert.False(files.SaveData(Path, "lost"));
        Assert.Equal("newer", files.LoadData(Path));
    }

    // A folder in the place of the old content stands for a virus scanner that reads it: Windows lets nobody replace it then.
    [Fact]
    public void Whoever_reads_the_old_content_only_delays_the_new_one()
    {
        Directory.CreateDirectory(Path);
        // On a thread of its own, which waits for no other work.
        new Thread(() =>
        {
            // SaveData must still be trying after these 60 milliseconds. If it gave up sooner, it
            // would return false.
            Thread.Sleep(60);
            Directory.Delete(Path);
        }).Start();
        Assert.True(files.SaveData(Path, "new"));
        Assert.Equal("new", files.LoadData(Path));
    }

    [Fact]
    public void A_disk_that_takes_nothing_is_told()
    {
        // A file where a folder is needed keeps the folder from being made, so the write fails and
        // the callback runs once.
        File.WriteAllText(System.IO.Path.Combine(folder, "below"), "in the way");
        Assert.False(files.SaveData(Path, "lost"));
        Assert.Equal(1, fullDisks);
    }

    [Fact]
    public void Client_and_server_agree_on_secrets_that_both_make_at_once()
    {
        var made = new string[16];
        // The barrier lets 16 threads go at once, two for each of eight names. Makers of one
        // secret collide, and so do writers of different secrets in the same file.
        using var start = new Barrier(made.Length);
        var makers = made.Select((_, i) => new Thread(() =>
        {
            start.SignalAndWait();
            made[i] = new Secrets(folder).Get($"{i / 2}", ProtocolCipher.NewKey);
        })).ToList();
        makers.ForEach(maker => maker.Start());
        makers.ForEach(maker => maker.Join());
        // "lost" would show up here if a secret had not reached the disk. Both threads of a pair
        // must also have been given the same value.
        Assert.Equal(made, made.Select((_, i) => new Secrets(folder).Get($"{i / 2}", () => "lost")));
    }

    [Fact]
    public void Secrets_are_made_once_and_read_by_their_owner_alone()
    {
        var key = new Secrets(folder).Get("key", ProtocolCipher.NewKey);
        Assert.Equal("", new Secrets(folder).Get("empty", () => ""));
        Assert.Equal(key, new Secrets(folder).Get("key", ProtocolCipher.NewKey));
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(System.IO.Path.Combine(folder, "secrets.json")));
    }

    [Fact]
    public void A_full_file_of_lines_steps_aside_and_the_one_before_it_goes()
    {
        var (file, old) = (System.IO.Path.Combine(folder, "stats.jsonl"), System.IO.Path.Combine(folder, "stats.old.jsonl"));
        foreach (var line in new[] { "first", "second" })
        {
            File.WriteAllText(file, line + new string('.', 5 << 20));
            using (var lines = new LineFile(file))
                lines.Add("newest");
            Assert.Equal(["newest"], File.ReadLines(file));
            // In the second round this must be "second": only one old file is kept, and the new
            // one replaces it.
            Assert.StartsWith(line, File.ReadAllText(old));
        }
    }

    [Fact]
    public void A_folder_serves_one_program_at_a_time()
    {
        using (SoleUse.TryClaim(Path))
            Assert.Null(SoleUse.TryClaim(Path));
        using var next = SoleUse.TryClaim(Path);
        Assert.NotNull(next);
    }

    [Fact]
    public void A_lost_key_comes_back_from_wherever_it_is_remembered()
    {
        var (file, copy) = (System.IO.Path.Combine(folder, "secrets.json"), System.IO.Path.Combine(folder, "secrets.good.json"));
        var key = new Secrets(folder).ProtocolKey();
        // The file is empty, cut off, well formed with a bad key, or without a key. Each time the
        // good copy helps first. Then the copy is broken too and the callback supplies the key,
        // and the next round relies on the copy having been written anew.
        foreach (var torn in new[] { "", "{\"protocol_ci", "{\"protocol_cipher\": \"x\"}", "{}" })
        {
            File.WriteAllText(file, torn);
            Assert.Equal(key, new Secrets(folder).ProtocolKey());
            File.WriteAllText(file, torn);
            File.WriteAllText(copy, "{");
            Assert.Equal(key, new Secrets(folder, () => key).ProtocolKey());
        }
        File.Delete(file);
        Assert.Equal(key, new Secrets(folder).ProtocolKey());
        // With both files empty and no callback there is nothing to recover from. It must throw
        // then, and not quietly make a new key.
        File.WriteAllText(file, "");
        File.WriteAllText(copy, "");
        Assert.Throws<InvalidDataException>(() => new Secrets(folder).ProtocolCipher());
    }

    [Fact]
    public void A_key_with_a_wrong_letter_is_mended_and_a_new_one_is_taken_over()
    {
        var file = System.IO.Path.Combine(folder, "secrets.json");
        var (key, other) = (new Secrets(folder).ProtocolKey(), ProtocolCipher.NewKey());
        // A key that differs in one letter gives way to the remembered one, while a wholly
        // different key, written below, wins over it.
        Write((key[0] == 'a' ? 'b' : 'a') + key[1..]);
        Assert.Equal(key, new Secrets(folder, () => key).ProtocolKey());
        Assert.Equal(key, new Secrets(folder).ProtocolKey());
        Write(other);
        Assert.Equal(other, new Secrets(folder, () => key).ProtocolKey());

        void Write(string text) => File.WriteAllText(file, $$"""{"protocol_cipher": "{{text}}"}""");
    }
}
