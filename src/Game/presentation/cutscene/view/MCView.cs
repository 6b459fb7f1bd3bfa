using System.Globalization;

namespace DAruviva;

/// <summary>
/// The interface over a story: lines of dialogue at the bottom, masks that cover the screen, and a button that skips the rest.
/// </summary>
public sealed partial class MCView : Component
{
    private const string NamePlace = "[玩家昵称]";
    private const string NameColor = "#996600";
    private const int SmallestFont = 12, PlainFont = 22;
    private const int DialogSeconds = 4;
    private const float MaskSeconds = 4;

    private MovieExcute player = null!;
    private UiText msg = null!;
    private SceneObject mask = null!;
    private UiText maskMsg = null!;
    private UiImage maskImg = null!;
    private Action? onDialogEnd;
    private Action? onMaskEnd;
    private ScheduledCall? maskTimer;

    /// <summary>
    /// Remaining ticks of the current line. Ticks come once a second for all lines, so a line stays for 3 to 4 seconds.
    /// </summary>
    private int _MSG_COUNT = -1;
    private double lastTick;

    public Camera uiCamera { get; private set; } = null!;

    public bool isPlayingDialog { get; private set; }

    public void Init(MovieExcute story)
    {
        player = story;
        lastTick = Clock.RealTime;
        uiCamera = Part<Camera>("UICamera");
        msg = Part<UiText>("msg");
        maskMsg = Part<UiText>("maskMsg");
        maskImg = Part<UiImage>("maskImg");
        mask = Part<UiButton>("mask").Object;
        hud = Object.FindAnywhere("hudMsg")!;
        mask.Active = hud.Active = false;
        mask.Get<UiButton>()!.Clicked = MaskEnd;
        Part<UiButton>("bgBottom").Clicked = DialogEnd;
        Part<UiButton>("continue").Clicked = story.EndMovie;
        MCAudioManager.Instance.InitAudioListener(uiCamera.Object);
    }

    /// <summary>Shows a line in place of an earlier one, whose callback is called at once.</summary>
    /// <param name="id">The speaker's row of "Char", for the portrait.</param>
    public void PlayDialog(string text, string id, SceneObject? model, string fontSize, Action callback)
    {
        // The callback of the previous line may start another one.
        while (isPlayingDialog) DialogEnd();
        (isPlayingDialog, onDialogEnd, _MSG_COUNT) = (true, callback, DialogSeconds);
        msg.Text = CheckRoleName(text);
        msg.FontSize = int.TryParse(fontSize, out var size) && size > SmallestFont ? size : PlainFont;
        if (int.TryParse(id, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var speaker))
            ShowPortrait(speaker, model);
    }

    public void DialogEnd()
    {
        if (!isPlayingDialog) return;
        (isPlayingDialog, _MSG_COUNT) = (false, -1);
        msg.Text = "";
        CallOnce(ref onDialogEnd);
    }

    /// <summary>Shows a mask. The callback of an earlier mask is never called.</summary>
    public void PlayMask(string text, bool isImg, Action callback)
    {
        maskTimer?.Cancel();
        onMaskEnd = callback;
        mask.Active = true;
        maskMsg.Text = isImg ? "" : CheckRoleName(text);
        maskImg.Enabled = isImg;
        if (isImg) SpriteManager.Instance.SetImage(maskImg, text, true);
        maskTimer = CallAfter(MaskSeconds, MaskEnd);
    }

    public void MaskEnd()
    {
        maskTimer?.Cancel();
        mask.Active = false;
        maskMsg.Text = "";
        maskImg.Sprite = null;
        CallOnce(ref onMaskEnd);
    }

    /// <summary>Replaces the placeholder in the text by the player's name.</summary>
    public static string CheckRoleName(string text) =>
        CityModel.Instance.SelfData is { } self ? text.Replace(NamePlace, $"<color={NameColor}>{self.name}</color>") : text;

    protected override void OnStep()
    {
        if (Clock.RealTime - lastTick < 1) return;
        lastTick = Clock.RealTime;
        if (_MSG_COUNT > 0 && --_MSG_COUNT == 0) DialogEnd();
    }

    private static void CallOnce(ref Action? callback)
    {
        var told = callback;
        callback = null;
        told?.Invoke();
    }

    private T Part<T>(string name) where T : Component => Object.FindAnywhere(name)!.Get<T>()!;
}
