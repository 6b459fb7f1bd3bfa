/*
 * Tests the program as a separate process on a virtual screen, where clicks, keys, window messages
 * and signals reach it from outside. Each test creates a VirtualScreen, starts a WatchedProgram on
 * it, asks that program where an element stands, and then moves the mouse or keys there. The
 * screen has to exist before the program, and is disposed after it, because using declarations end
 * in reverse order. Answers are polled, since the program handles input in its own time.
 */
using SampleServer;
using Tours.Scenes;

namespace Tours.Desktop;

/// <summary>
/// The program in a real window, moved by the mouse and the keys of its screen: input that is set inside the program would not
/// show whether the system's events arrive.
/// </summary>
public class DesktopTours
{
    [Fact]
    public void A_player_chooses_a_server_logs_in_and_walks()
    {
        var folder = Directory.CreateTempSubdirectory("desktop").FullName;
        try
        {
            // Declared inside the try, so the program, the screen and the server have all ended
            // before the finally block deletes the folder they work in.
            using var server = new SampleHost(Path.Combine(AppContext.BaseDirectory, "settings"), folder);
            SampleGame.Install(folder, server.Web.Port);
            using var screen = new VirtualScreen();
            using var game = new WatchedProgram(screen, folder);
            screen.Click(game.Find("Movie/Film"));
            game.AwaitText("LoginPanel/BtnServer/TxtServer", "青石镇");
            screen.Click(game.Find("LoginPanel/BtnServer"));
            screen.Click(game.FindText("竹院听风"));
            screen.Click(game.Find("LoginPanel/InputAccount"));
            screen.Type("Aqing 7");
            game.AwaitText("LoginPanel/InputAccount/Text", "Aqing 7");
            game.Save("desktop-login");
            screen.Click(game.Find("LoginPanel/BtnEnter"));
            game.Find("MainPanel/BtnCard");
            // No townsperson's way leads past this place: a click on a person would open a panel.
            screen.Click((800, 600));
            Assert.True(SpinWait.SpinUntil(() => server.Game.Journal.Any(static message => message.Id == 403), 20_000));
            game.Save("desktop-walk");
            screen.Do("key", "Escape");
            screen.Click(game.FindText("确定"));
            Assert.Equal(0, game.AwaitEnd());
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    [Fact]
    public void No_input_is_lost_while_frames_take_a_tenth_of_a_second()
    {
        using var screen = new VirtualScreen();
        using var program = new WatchedProgram(screen, "slow");
        var button = program.Find("Send");
        screen.Do("mousemove", $"{button.X}", $"{button.Y}");
        // One click holds the button for 1 ms and rests for 10 ms, so about nine clicks fall into
        // a frame of a tenth of a second. Ten calls with 20 clicks each make the 200 expected
        // below.
        string[] click = ["mousedown", "1", "sleep", "0.001", "mouseup", "1", "sleep", "0.01"];
        for (var i = 0; i < 10; i++) screen.Do([.. Enumerable.Repeat(click, 20).SelectMany(static s => s)]);
        program.AwaitText("Send/Text", "200");
        var field = program.Find("Field");
        screen.Do("mousemove", $"{field.X}", $"{field.Y}", "click", "1", "type", "--delay", "5", "Lion 12");
        program.AwaitText("Field/Text", "Lion 12");
        program.Save("desktop-slow");
    }

    [Fact]
    public void A_quick_click_counts_once_if_the_window_manager_looks_at_it_first()
    {
        using var screen = new VirtualScreen();
        using var program = new WatchedProgram(screen, "slow");
        var button = program.Find("Send");
        // From here on the press is held back for a moment while the release follows after 10 ms.
        // The pauses of 0.2 seconds keep the ten clicks apart, so the count must be exactly 10.
        screen.AddManager();
        screen.Do("mousemove", $"{button.X}", $"{button.Y}", "sleep", "0.2");
        for (var i = 0; i < 10; i++) screen.Do("mousedown", "1", "sleep", "0.01", "mouseup", "1", "sleep", "0.2");
        program.AwaitText("Send/Text", "10");
        // Further clicks would arrive by now.
        program.Save("desktop-clicks");
        program.AwaitText("Send/Text", "10");
    }

    [Theory]
    [InlineData(2, 2)]
    [InlineData(0.6f, 1)]
    public void The_whole_window_stays_on_large_and_small_screens(float size, int scale)
    {
        using var screen = new VirtualScreen((int)(Screen.LeastWidth * size), (int)(Screen.LeastHeight * size));
        using var program = new WatchedProgram(screen, "slow", scale);
        // The click goes to the pixel that the program names for the button. The count becomes 1
        // only if that pixel lies on the screen and the scaling is reckoned alike in both
        // directions.
        screen.Click(program.Find("Send"));
        program.AwaitText("Send/Text", "1");
    }

    [Fact]
    public void The_close_button_ends_the_program()
    {
        using var screen = new VirtualScreen();
        using var program = new WatchedProgram(screen, "space");
        program.Save("desktop-space");
        screen.PressClose("Watched");
        Assert.Equal(0, program.AwaitEnd());
    }

    [Theory]
    [InlineData("INT")]
    [InlineData("TERM")]
    [InlineData("HUP")]
    public void Signals_end_the_program_like_its_close_button(string signal)
    {
        using var screen = new VirtualScreen();
        using var program = new WatchedProgram(screen, "space");
        // Save returns only when the picture exists, so the signal meets a program that already
        // shows frames and not one that is still starting.
        program.Save("desktop-space");
        program.Send(signal);
        // A program that a signal simply kills does not report 0; for TERM it would be 128 + 15 =
        // 143. So 0 means that it closed down by itself.
        Assert.Equal(0, program.AwaitEnd());
    }
}
