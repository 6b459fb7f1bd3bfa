using System.Diagnostics;

namespace Engine.Tests.Drawing;

public sealed class MovieTests : WorldTest
{
    [Fact]
    public void A_film_shows_its_pictures_in_order_and_ends()
    {
        var file = Path.Combine(Path.GetTempPath(), $"film-{Environment.ProcessId}.mp4");
        string[] arguments =
        [
            "-loglevel", "error", "-y", "-f", "lavfi", "-i", "color=red:s=64x36:d=0.5:r=30",
            "-f", "lavfi", "-i", "color=blue:s=64x36:d=0.5:r=30", "-filter_complex", "[0][1]concat", file,
        ];
        using (var maker = Process.Start("ffmpeg", arguments)) maker.WaitForExit();
        var movie = new Movie(file, 64, 36);
        var colours = new List<string>();
        for (var i = 0; i < 3000 && !movie.IsDone; i++)
        {
            StepFrames(1);
            Thread.Sleep(1);
            var pixels = movie.Texture.Pixels!;
            var colour = pixels[0] > 200 ? "red" : pixels[2] > 200 ? "blue" : "";
            if (colour.Length > 0 && !colours.Contains(colour)) colours.Add(colour);
        }
        Assert.True(movie.IsDone);
        Assert.Equal(["red", "blue"], colours);
        Assert.Empty(LoggedErrors);
        File.Delete(file);
    }

    [Fact]
    public void A_missing_film_is_logged_and_ends()
    {
        var movie = new Movie("/nowhere/film.mp4", 64, 36);
        for (var i = 0; i < 3000 && !movie.IsDone; i++)
        {
            StepFrames(1);
            Thread.Sleep(1);
        }
        Assert.True(movie.IsDone);
        Assert.NotEmpty(LoggedErrors);
    }
}
