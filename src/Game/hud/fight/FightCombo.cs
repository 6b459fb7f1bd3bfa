/*
 * Polls the hero's combo counter and shows it with an image and two texts. OnStart finds these
 * parts and hides them. OnStep then compares each polled count with the last one and passes a
 * changed count above 0 to Shake, which enables the parts and restarts their tweens. Without such
 * a change for more than RetainTime, OnStep hides them again.
 */
using System.Globalization;

/// <summary>
/// The hero's running count of hits: it swells when it rises, and hides when the hero has hit nothing for a while.
/// </summary>
public sealed class FightCombo : Component
{
    private const float PollTime = 0.1f, RetainTime = 3;
    private const float dura = 0.2f, TransTime = 0.3f;

    private static readonly Vector3 comboPunch = new(0.3f);
    private static readonly Vector3 solidNumPunch = new(1.3f);
    private static readonly Vector3 transNumPunch = new(3);

    private UiImage imgCombo = null!;

    /// <summary>The count that stays visible.</summary>
    private UiText txtSolidNum = null!;

    /// <summary>The copy of the count that swells and fades.</summary>
    private UiText txtTransNum = null!;

    /// <summary>
    /// Kept so that Restart can stop a tween that is still running when the next count arrives.
    /// </summary>
    private Tween? twImg;
    private Tween? twSolidNum;
    private Tween? twTransNum;

    /// <summary>
    /// The last polled count, even 0. A fall to 0 is stored but hides nothing at once, and a later
    /// 1 counts as a change again.
    /// </summary>
    private int combo;
    private float time;

    /// <summary>Seconds since the count last rose or was hidden.</summary>
    private float retainTime;

    public void Hide() => imgCombo.Enabled = txtSolidNum.Enabled = txtTransNum.Enabled = false;

    public void Shake(int count)
    {
        txtSolidNum.Text = txtTransNum.Text = count.ToString(CultureInfo.InvariantCulture);
        Restart(ref twImg, imgCombo, image => image.PunchScale(comboPunch, dura));
        Restart(ref twSolidNum, txtSolidNum, text => text.PunchScale(solidNumPunch, dura));
        Restart(ref twTransNum, txtTransNum, text => text.TweenScale(transNumPunch, TransTime));
        // Restart leaves the text enabled at normal scale, so without this the copy would stay
        // visible beside the solid number.
        twTransNum!.Then(() => txtTransNum.Text = "");
    }

    protected override void OnStart()
    {
        imgCombo = Object.Find("imgCombo")!.Get<UiImage>()!;
        txtSolidNum = Object.Find("txtSolidNum")!.Get<UiText>()!;
        txtTransNum = Object.Find("txtTransNum")!.Get<UiText>()!;
        Hide();
    }

    protected override void OnStep()
    {
        time += Clock.FrameTime;
        retainTime += Clock.FrameTime;
        if (time <= PollTime) return;
        // The surplus is dropped: after 0.09 and 0.03 seconds, the next poll again needs more than
        // 0.1.
        time = 0;
        var count = EntityManager.Instance.EntityRole?.GetComboConter() ?? 0;
        if (count != combo)
        {
            combo = count;
            if (count > 0)
            {
                Shake(count);
                retainTime = 0;
                return;
            }
        }
        if (retainTime <= RetainTime) return;
        Hide();
        retainTime = 0;
    }

    private static void Restart(ref Tween? tween, UiGraphic piece, Func<SceneObject, Tween> start)
    {
        // The old tween must end before the scale is reset, or it could go on changing the scale
        // alongside the new one.
        tween?.Stop();
        piece.Enabled = true;
        piece.Object.LocalScale = Vector3.One;
        tween = start(piece.Object).Unscaled().Then(() => piece.Object.LocalScale = Vector3.One);
    }
}
