/*
 * Checks that twenty screenshots requested under one name leave a single file and no error.
 */
namespace Engine.Tests.Drawing;

public sealed class ScreenshotTests : WorldTest
{
    [Fact]
    public void Pictures_of_one_name_may_follow_each_other_at_once()
    {
        var folder = Directory.CreateTempSubdirectory("screenshots").FullName;
        try
        {
            for (var i = 0; i < 20; i++) Screenshot.Save(Path.Combine(folder, "share.png"));
            Screenshot.SaveWanted();
            // The files are looked at only after this call, when writing has finished.
            Screenshot.FinishFiles();
            Assert.Empty(LoggedErrors);
            Assert.Equal("share.png", Path.GetFileName(Assert.Single(Directory.GetFiles(folder))));
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }
}
