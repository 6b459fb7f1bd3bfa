/*
 * Checks how Preferences keeps typed values in a JSON file that several clients may share. A test
 * sets values, saves them and calls Open again to read back what is on disk. Others write the file
 * directly, to act as a second client or to damage it. In that file the first letter of a key
 * gives the type, such as i for integers and t for text, and the values are written as text.
 */
namespace Engine.Tests.Storage;

public sealed class PreferencesTests : WorldTest
{
    /// <summary>
    /// The test runner creates a new instance for each test, so no two tests share a folder.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;

    private string FilePath => Path.Combine(folder, "preferences.json");

    private string ClaimPath => Path.Combine(folder, "preferences.claim");

    public override void Dispose()
    {
        Clock.RealTimeSource = null;
        // Preferences is static, so it is detached from the file before the folder is deleted.
        Preferences.Open(null);
        Directory.Delete(folder, recursive: true);
        base.Dispose();
    }

    [Fact]
    public void Values_can_be_read_only_as_the_type_that_they_were_saved_as()
    {
        Preferences.Open(FilePath);
        Preferences.Set("volume", 0.1f);
        // The smallest positive float would turn into zero if it were written with a fixed number
        // of decimals.
        Preferences.Set("smallest", float.Epsilon);
        Preferences.Set("music", -1);
        Preferences.Set("名字", "阿青 \"1,5\"\n");
        Preferences.Save();
        Preferences.Open(FilePath);
        Assert.Equal((0.1f, float.Epsilon), (Preferences.GetFloat("volume"), Preferences.GetFloat("smallest")));
        Assert.Equal(-1, Preferences.GetInt("music"));
        Assert.Equal("阿青 \"1,5\"\n", Preferences.GetText("名字"));
        // Both names exist, but with another type, so the given defaults are returned.
        Assert.Equal((7, "none"), (Preferences.GetInt("volume", 7), Preferences.GetText("music", "none")));
        Assert.False(Preferences.Has("other"));
    }

    /// <summary>The client may end without closing: killed, or with its display.</summary>
    [Fact]
    public void Changes_are_saved_while_the_client_runs()
    {
        var now = 100.0;
        // Reads the variable at each call, so adding to it moves the time for Preferences.
        Clock.RealTimeSource = () => now;
        Preferences.Open(FilePath);
        // The changes come at 100, 101 and 102, and even 2 s after the first one nothing is
        // written yet.
        for (var volume = 1; volume <= 3; volume++, now += 1)
        {
            Preferences.Set("volume", volume);
            StepFrames(1);
            Assert.False(File.Exists(FilePath));
        }
        // The loop leaves the time at 103, so this makes it 105, 3 s after the last change.
        // Stepping a frame must now write the file without a call to Save.
        now += 2;
        StepFrames(1);
        Preferences.Open(FilePath);
        Assert.Equal(3, Preferences.GetInt("volume"));
    }

    [Fact]
    public void Saving_creates_a_removed_folder_again()
    {
        Preferences.Open(FilePath);
        Preferences.Set("music", 1);
        // Deleted after Open, so Save itself has to create the folder.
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
        // The age shows that the file was abandoned: this one is removed in the end, while the
        // fresh one in Two_processes_that_save_at_once_write_different_files is left alone.
        File.SetLastWriteTimeUtc(FilePath + ".new", DateTime.UtcNow.AddHours(-1));
        Preferences.Open(FilePath);
        Assert.Equal(1, Preferences.GetInt("music"));
        Preferences.Set("music", 2);
        Preferences.Save();
        Preferences.Open(FilePath);
        Assert.Equal(2, Preferences.GetInt("music"));
        // Nothing else may be left over; the claim file may exist or not.
        Assert.Equal([FilePath], Directory.GetFiles(folder).Except([ClaimPath]));
    }

    [Fact]
    public void What_another_client_has_saved_meanwhile_is_kept()
    {
        Preferences.Open(FilePath);
        Preferences.Set("music", 1);
        Preferences.Set("old", 1);
        Preferences.Save();
        // The other client has turned the music off.
        File.WriteAllText(FilePath, """{"imusic":"0","iold":"2","tname":"阿青"}""");
        Preferences.Set("sound", 5);
        Preferences.Delete("old");
        Preferences.Save();
        Preferences.Open(FilePath);
        // Values not changed here since the last save come from the other client: music is 0 and
        // the name appears. Changes made here win, so sound is 5 and old is gone although the
        // other client had set it to 2.
        Assert.Equal((0, 5, "阿青"), (Preferences.GetInt("music"), Preferences.GetInt("sound"), Preferences.GetText("name")));
        Assert.False(Preferences.Has("old"));
    }

    [Fact]
    public async Task Two_clients_that_are_closed_together_both_keep_their_changes()
    {
        Preferences.Open(FilePath);
        Preferences.Set("music", 1);
        // Holding the claim plays the part of the other client, so the save below has to wait for
        // it.
        using var other = ProcessClaim.TryTake(ClaimPath, alone: true);
        // The other client has read the file already, and writes it now.
        var writing = Task.Delay(50).ContinueWith(_ =>
        {
            // Written before the claim is released, so Save finds this content when its turn comes
            // and adds music to it. The task runs on the thread pool, as Save blocks the thread of
            // the test.
            File.WriteAllText(FilePath, """{"isound":"5"}""");
            other!.Dispose();
        }, TaskScheduler.Default);
        Preferences.Save();
        await writing;
        Preferences.Open(FilePath);
        Assert.Equal((1, 5), (Preferences.GetInt("music"), Preferences.GetInt("sound")));
    }

    [Fact]
    public void What_another_client_has_deleted_stays_deleted()
    {
        Preferences.Open(FilePath);
        Preferences.Set("password", "123");
        Preferences.Save();
        // The password was saved before and not changed since, so its absence counts as a deletion
        // and Save must not write it back.
        File.WriteAllText(FilePath, "{}");
        Preferences.Set("music", 1);
        Preferences.Save();
        Preferences.Open(FilePath);
        Assert.Equal((false, 1), (Preferences.Has("password"), Preferences.GetInt("music")));
    }

    /// <summary>Both would write into one file, and one of them could not move it any more.</summary>
    [Fact]
    public void Two_processes_that_save_at_once_write_different_files()
    {
        // This file is new, so it looks as if its owner were still writing it. Save has to use
        // another name and leave it untouched.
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
        // Sharing nothing makes other attempts to open the file fail, so Open has to keep trying
        // until the writer is closed after about 50 ms.
        using var writer = new FileStream(FilePath, FileMode.Open, FileAccess.ReadWrite, FileShare.None);
        var writing = Task.Delay(50).ContinueWith(_ => writer.Dispose(), TaskScheduler.Default);
        Preferences.Open(FilePath);
        Assert.Equal(1, Preferences.GetInt("music"));
        await writing;
    }

    /// <summary>
    /// An empty file and an array hold no values, so music falls back to 0. In the others, an empty
    /// key, a key with only the type letter, and values that are not numbers in text are passed
    /// over without losing music.
    /// </summary>
    [Theory]
    [InlineData("", 0)]
    [InlineData("[1]", 0)]
    [InlineData("""{"":"1","imusic":"1","ibad":"x","fbad":"","i":"3"}""", 1)]
    [InlineData("""{"ibad":2,"imusic":"1"}""", 1)]
    public void The_undamaged_values_of_a_damaged_file_are_read(string content, int music)
    {
        File.WriteAllText(FilePath, content);
        Preferences.Open(FilePath);
        Assert.Equal((music, 5), (Preferences.GetInt("music"), Preferences.GetInt("bad", 5)));
        // Damage must not be reported as an error either.
        Assert.Empty(LoggedErrors);
    }
}
