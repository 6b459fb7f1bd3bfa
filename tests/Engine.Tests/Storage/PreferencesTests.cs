namespace Engine.Tests.Storage;

public sealed class PreferencesTests : WorldTest
{
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;

    private string FilePath => Path.Combine(folder, "preferences.json");

    public override void Dispose()
    {
        Preferences.Open(null);
        Directory.Delete(folder, recursive: true);
        base.Dispose();
    }

    [Fact]
    public void Values_can_be_read_only_as_the_type_that_they_were_saved_as()
    {
        Preferences.Open(FilePath);
        Preferences.Set("volume", 0.1f);
        Preferences.Set("smallest", float.Epsilon);
        Preferences.Set("music", -1);
        Preferences.Set("名字", "阿青 \"1,5\"\n");
        Preferences.Save();
        Preferences.Open(FilePath);
        Assert.Equal((0.1f, float.Epsilon), (Preferences.GetFloat("volume"), Preferences.GetFloat("smallest")));
        Assert.Equal(-1, Preferences.GetInt("music"));
        Assert.Equal("阿青 \"1,5\"\n", Preferences.GetText("名字"));
        Assert.Equal((7, "none"), (Preferences.GetInt("volume", 7), Preferences.GetText("music", "none")));
        Assert.False(Preferences.Has("other"));
    }

    [Fact]
    public void Saving_creates_a_removed_folder_again()
    {
        Preferences.Open(FilePath);
        Preferences.Set("music", 1);
        Directory.Delete(folder, recursive: true);
        Preferences.Save();
        Preferences.Open(FilePath);
        Assert.Equal(1, Preferences.GetInt("music"));
    }

    [Fact]
    public void A_crash_while_saving_leaves_the_values_saved_before()
    {
        Preferences.Open(FilePath);
        Preferences.Set("music", 1);
        Preferences.Save();
        // A process that ends in the middle of a save leaves such a file.
        File.WriteAllText(FilePath + ".new", "{ \"imus");
        File.SetLastWriteTimeUtc(FilePath + ".new", DateTime.UtcNow.AddHours(-1));
        Preferences.Open(FilePath);
        Assert.Equal(1, Preferences.GetInt("music"));
        Preferences.Set("music", 2);
        Preferences.Save();
        Preferences.Open(FilePath);
        Assert.Equal(2, Preferences.GetInt("music"));
        Assert.Equal([FilePath], Directory.GetFiles(folder));
    }

    [Fact]
    public void What_another_client_has_saved_meanwhile_is_kept()
    {
        Preferences.Open(FilePath);
        Preferences.Set("music", 1);
        Preferences.Set("old", 1);
        Preferences.Set("hint", 1);
        Preferences.Save();
        // The other client has turned the music off and deleted the hint.
        File.WriteAllText(FilePath, """{"imusic":"0","iold":"2","tname":"阿青"}""");
        Preferences.Set("sound", 5);
        Preferences.Delete("old");
        Preferences.Save();
        Preferences.Open(FilePath);
        Assert.Equal((0, 5, "阿青"), (Preferences.GetInt("music"), Preferences.GetInt("sound"), Preferences.GetText("name")));
        Assert.False(Preferences.Has("old") || Preferences.Has("hint"));
    }

    /// <summary>Both would write into one file, and one of them could not move it any more.</summary>
    [Fact]
    public void Two_processes_that_save_at_once_write_different_files()
    {
        File.WriteAllText(FilePath + ".new", "another process");
        Preferences.Open(FilePath);
        Preferences.Set("music", 1);
        Preferences.Save();
        Preferences.Open(FilePath);
        Assert.Equal(1, Preferences.GetInt("music"));
        Assert.Equal("another process", File.ReadAllText(FilePath + ".new"));
    }

    [Fact]
    public async Task A_file_that_another_process_is_writing_is_read_afterwards()
    {
        Preferences.Open(FilePath);
        Preferences.Set("music", 1);
        Preferences.Save();
        using var writer = new FileStream(FilePath, FileMode.Open, FileAccess.ReadWrite, FileShare.None);
        var writing = Task.Delay(50).ContinueWith(_ => writer.Dispose(), TaskScheduler.Default);
        Preferences.Open(FilePath);
        Assert.Equal(1, Preferences.GetInt("music"));
        await writing;
    }

    [Theory]
    [InlineData("", 0)]
    [InlineData("[1]", 0)]
    [InlineData("""{"":"1","imusic":"1","ibad":"x","fbad":"","i":"3"}""", 1)]
    [InlineData("""{"imusic":"1","ibad":2}""", 1)]
    public void The_undamaged_values_of_a_damaged_file_are_read(string content, int music)
    {
        File.WriteAllText(FilePath, content);
        Preferences.Open(FilePath);
        Assert.Equal((music, 5), (Preferences.GetInt("music"), Preferences.GetInt("bad", 5)));
        Assert.Empty(LoggedErrors);
    }
}
