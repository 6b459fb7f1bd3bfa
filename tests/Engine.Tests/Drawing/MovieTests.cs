/*
 * Checks that a film plays its pictures in order, follows its sound and ends even if the file is
 * missing. MakeFilm has ffmpeg write a short film, which the tests play frame by frame while they
 * look at the first pixel. Loops are bounded, so a film that never ends fails the test and does
 * not hang it.
 */
using System.Diagnostics;
using SDL;

namespace Engine.Tests.Drawing;

public sealed class MovieTests : WorldTest
{
    /// <summary>
    /// The process number keeps test runs at the same time from overwriting each other's film.
    /// </summary>
    private readonly string file = Path.Combine(Path.GetTempPath(), $"film-{Environment.ProcessId}.mp4");

    [Fact]
    public void A_film_shows_its_pictures_in_order_and_ends()
    {
        var movie = MakeFilm();
        var colours = new List<string>();
        for (var i = 0; i < 3000 && !movie.IsDone; i++)
        {
            StepFrames(1);
            Thread.Sleep(1);
            var colour = ColourOf(movie);
            if (colour.Length > 0 && !colours.Contains(colour)) colours.Add(colour);
        }
        Assert.True(movie.IsDone);
        Assert.Equal(["red", "blue"], colours);
        Assert.Empty(LoggedErrors);
    }

    [Fact]
    public void Pictures_catch_up_with_the_sound_after_an_interruption()
    {
        // SDL's dummy driver needs no sound device. The hint must be set before the mixer opens.
        SDL3.SDL_SetHint(SDL3.SDL_HINT_AUDIO_DRIVER, "dummy"u8);
        SoundMixer.Open();
        try
        {
            using var movie = MakeFilm("-f", "lavfi", "-i", "sine=d=1");
            Assert.True(SpinWait.SpinUntil(() => StepTo(movie, "red"), 10_000));
            // This wait is longer than the red half, and no frame is stepped during it.
            Thread.Sleep(600);
            // So many frames are too short to reach the blue half by themselves.
            var left = 300;
            while (left > 0 && !StepTo(movie, "blue")) left--;
            // The count reaches 0 only if blue never appeared.
            Assert.NotEqual(0, left);
        }
        finally
        {
            SoundMixer.Close();
        }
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

    public override void Dispose()
    {
        // Delete does not complain if a test has made no film.
        File.Delete(file);
        base.Dispose();
    }

    private static bool StepTo(Movie movie, string colour)
    {
        StepFrames(1, 0.001f);
        Thread.Sleep(1);
        return ColourOf(movie) == colour;
    }

    /// <summary>
    /// Compression changes colours slightly, so a channel above 200 is enough. Missing pixels match
    /// neither pattern and give an empty text.
    /// </summary>
    private static string ColourOf(Movie movie) =>
        movie.Texture.Pixels is [> 200, ..] ? "red" : movie.Texture.Pixels is [_, _, > 200, ..] ? "blue" : "";

    /// <summary>A film that is red for half a second, then blue.</summary>
    private Movie MakeFilm(params string[] sound)
    {
        string[] arguments =
        [
            "-loglevel", "error", "-y", "-f", "lavfi", "-i", "color=red:s=64x36:d=0.5:r=30",
            "-f", "lavfi", "-i", "color=blue:s=64x36:d=0.5:r=30", .. sound, "-filter_complex", "[0][1]concat", file,
        ];
        // The film must be complete before it is opened.
        using (var maker = Process.Start("ffmpeg", arguments)) maker.WaitForExit();
        return new Movie(file, 64, 36);
    }
}
