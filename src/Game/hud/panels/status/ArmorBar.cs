/// <summary>
/// The armor of a boss. While broken armor recovers, a second bar shows the progress and other changes are ignored.
/// </summary>
public sealed class ArmorBar : Component
{
    /// <summary>Seconds for a full recovery, and for a change by the whole bar.</summary>
    private const float restoringRate = 10, changeRate = 2;
    private const float LeastChange = 0.0001f;

    private readonly EventScope m_events = new();
    private EntityInfo entity = null!;
    private UiImage imgActiveArmor = null!;
    private UiImage imgRestoringArmor = null!;
    private UiText txtRestoringRate = null!;

    /// <summary>The armor that the bar shows.</summary>
    private float priorArmor;
    private bool isRestoring;
    private Tween? way;

    public static void Init(EntityBase? eb, SceneObject? target, UiImage imgActiveArmor, UiImage imgRestoringArmor,
        UiText txtRestoringRate)
    {
        if (eb is null || target is null) return;
        var bar = target.GetOrAdd<ArmorBar>();
        bar.way?.Stop();
        (bar.entity, bar.isRestoring) = (new EntityInfo(eb), false);
        (bar.imgActiveArmor, bar.imgRestoringArmor, bar.txtRestoringRate) = (imgActiveArmor, imgRestoringArmor, txtRestoringRate);
        imgActiveArmor.Object.Active = imgRestoringArmor.Object.Active = txtRestoringRate.Object.Active = eb.MaxArmor != 0;
        imgRestoringArmor.FillAmount = 0;
        imgActiveArmor.FillAmount = eb.GetArmorRate();
        bar.SwitchTo(restoring: false);
        bar.Write(eb.GetArmorRate());
    }

    protected override void OnCreate() => m_events.Listen<long, float>(CoreEvent.FIGHT_CHANGE_ARMOR, OnArmorChange);

    protected override void OnDestroy() => m_events.Clear();

    private void OnArmorChange(long gid, float rate)
    {
        if (gid != entity.GID || isRestoring || Math.Abs(rate - priorArmor) < LeastChange) return;
        // Changes that arrive while the last piece disappears already belong to the recovery.
        isRestoring = rate <= 0;
        Move(imgActiveArmor, priorArmor, rate, changeRate);
        if (isRestoring) way!.Then(Restore);
    }

    private void Restore()
    {
        SwitchTo(restoring: true);
        Move(imgRestoringArmor, 0, 1, restoringRate);
        way!.Then(() =>
        {
            isRestoring = false;
            imgActiveArmor.FillAmount = 1;
            SwitchTo(restoring: false);
        });
    }

    private void Move(UiImage image, float from, float to, float secondsOfAll)
    {
        way?.Stop();
        way = image.TweenValue(from, to, Math.Abs(to - from) * secondsOfAll, rate =>
        {
            image.FillAmount = rate;
            Write(rate);
        });
    }

    private void SwitchTo(bool restoring) => (imgRestoringArmor.Enabled, imgActiveArmor.Enabled) = (restoring, !restoring);

    private void Write(float rate)
    {
        priorArmor = rate;
        txtRestoringRate.Text = $"{rate * 100:0}%";
    }
}
