/*
 * Checks which sound a click on an interface object plays. Before each case the constructor fills
 * the audio table and the package folder with three clips and waits until they are loaded. The
 * tests then click through a pointer listener, a toggle or a button, and read the name of the clip
 * from the audio source for interface sounds.
 */
using Pack.Tables;
using UIExtend;

namespace Game.Tests.Ui;

public sealed class ClickSoundTests : PanelTest
{
    private static readonly string[] Sounds = ["button", "close", "toggle"];

    private readonly PackageFolder package = new();

    public ClickSoundTests()
    {
        // IDs start at 1 and follow the order of Sounds, so "button" is 1 and "toggle" is 3; the
        // loading loop below runs through the same IDs.
        SetTable(Sounds.Select(static (name, i) =>
            new ConfigSerDataAudio { key = $"{i + 1}", ID = i + 1, Path = name, Volume = 1 }));
        foreach (var name in Sounds) package.Add($"music/{name}.bdlpack", new SoundClip(name, new short[22050], 22050, 1));
        Preferences.Open(null);
        // A sound plays at once only if it is already loaded.
        var loaded = 0;
        for (var id = 1; id <= Sounds.Length; id++) AudioManager.Instance.GetAudioClipById(id, _ => loaded++);
        StepUntil(() => loaded == Sounds.Length);
    }

    private static string? PlayedSound => AudioManager.Instance.GetAudioSource(AudioManager.AudioType.UISound).Clip?.Name;

    public override void Dispose()
    {
        base.Dispose();
        package.Dispose();
    }

    [Theory]
    [InlineData("CloseBtn", "close")]
    [InlineData("btn_ok", "button")]
    [InlineData("TogMusic", "toggle")]
    [InlineData("Panel", null)]
    public void The_name_of_an_object_decides_its_click_sound(string name, string? sound)
    {
        var target = AddTarget(name);
        UIEventHandlerBase.AddSingleListener(target, UIEventType.ON_POINTER_CLICK, static (_, _) => { });
        Tap();
        Assert.Equal(sound, PlayedSound);
    }

    [Fact]
    public void Buttons_with_a_click_function_make_a_sound_and_toggles_only_when_switched_on()
    {
        var target = AddTarget("TogMusic");
        var toggle = target.Add<UiToggle>();
        SetGlobal("toggle", toggle);
        Run("UIEventHandler.AddToggleListener(toggle, writer('toggle'))");
        // Starting from on makes the next line a real change to off, which has to stay silent; the
        // change back to on plays the sound.
        toggle.SetQuietly(true);
        toggle.IsOn = false;
        Assert.Null(PlayedSound);
        toggle.IsOn = true;
        Assert.Equal("toggle", PlayedSound);

        target.Name = "BtnMusic";
        var button = target.Add<UiButton>();
        SetGlobal("button", button);
        Run("UIEventHandler.AddButtonClickListenerToHead(button, writer('button'))");
        button.Click();
        Assert.Equal("button", PlayedSound);
    }
}
