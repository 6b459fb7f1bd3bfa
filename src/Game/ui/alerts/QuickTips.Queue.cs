/*
 * Queues toasts and lets them fly one after another. `InitQuickTipsLayer` must run first, since it
 * supplies the template and registers `PopTips` as an update action. The show methods end in
 * `ShowQuickTipsWithSize`, which prepares a hidden element and puts it in the waiting queue;
 * `PopTips` takes it out when enough time has passed and `Fly` animates it. After landing, the
 * element goes to the recycle queue, from which the next message takes it.
 */
namespace com.game.uiBase;

/// <summary>The core's own toasts: they appear one after another, rise, fade and are reused.</summary>
public static partial class QuickTips
{
    private const float _fDefaultDelayTime = 0.5f;
    private const float _fDefaultPopNextDelay = 0.3f;
    private const float _fDefaultFlyTime = 2;
    private const float _fMoveUp = 100;
    private const int MaxWidth = 800;
    private const int Margin = 30;

    private static readonly Vector2 UsualSize = new(400, 50);

    private static readonly Queue<QuickTipsElement> _kTipsQueue = [];
    private static readonly Queue<QuickTipsElement> _kTipsQueueRecycle = [];
    private static SceneObject _template = null!;
    private static float _fOriginPosY;
    private static float _fTimeSinceLastPop;

    /// <summary>Sets the layer, which holds the template "QuickTips".</summary>
    public static void InitQuickTipsLayer(SceneObject layer)
    {
        _template = layer.Find("QuickTips")!;
        _template.Active = false;
        // The template's own height is where each toast starts to rise.
        _fOriginPosY = _template.Rect!.AnchoredPosition.Y;
        GlobalTimer.Instance.AddUpdateAction(PopTips);
    }

    public static void ShowQuickTips(string message) => ShowQuickTipsWithColor(message, Color.White);

    public static void ShowRedQuickTips(string message) => ShowQuickTipsWithColor(message, new Color(1, 0, 0));

    public static void ShowGreenQuickTips(string message) => ShowQuickTipsWithColor(message, new Color(0, 1, 0));

    public static void ShowQuickTipsWithColor(string message, Color color) => ShowQuickTipsWithSize(message, color, UsualSize);

    public static void ShowQuickTipsByKey(string key)
    {
        // An unknown key or an empty text shows nothing.
        if (TipOf(key) is { Length: > 0 } tip) ShowQuickTips(tip);
    }

    /// <summary>The colour's values run from 0 to 255.</summary>
    public static void ShowQuickTipsForLua(string message, LuaTable rgba, LuaTable size)
    {
        // Lua tables count from 1. A colour value of 51 becomes 51 / 255 = 0.2, and a size of 0, 0
        // selects the size that fits the text.
        ShowQuickTipsWithSize(
            message, new Color(Number(rgba, 1) / 255, Number(rgba, 2) / 255, Number(rgba, 3) / 255, Number(rgba, 4) / 255),
            new Vector2(Number(size, 1), Number(size, 2)));

        static float Number(LuaTable table, int place) => Convert.ToSingle(table[place]);
    }

    /// <summary>With size zero, the toast is as large as its text needs.</summary>
    public static void ShowQuickTipsWithSize(string message, Color color, Vector2 size)
    {
        // A recycled element keeps its scene object. Only a new one needs a copy of the template,
        // so the number of copies grows only when no landed toast is free.
        var isUsed = _kTipsQueueRecycle.TryDequeue(out var element);
        element ??= new QuickTipsElement(MaxWidth, Margin);
        element.InitData(isUsed ? element._kTarget : _template.Copy());
        element.SetText(message, color);
        // `Adapt` must follow `SetText`, because it replaces the text with one broken into lines.
        // A given size leaves the text as it is.
        if (size == Vector2.Zero) element.Adapt(message);
        else element.SetSize(size);
        _kTipsQueue.Enqueue(element);
    }

    public static void PopTips(float dt)
    {
        // Also counts while the queue is empty, so that the first toast after a pause appears at once.
        _fTimeSinceLastPop += dt;
        // More than 0.5 + 0.3 = 0.8 seconds must have passed since the last toast. The time is
        // tested first, so nothing leaves the queue too early.
        if (_fTimeSinceLastPop <= _fDefaultDelayTime + _fDefaultPopNextDelay || !_kTipsQueue.TryDequeue(out var element)) return;
        _fTimeSinceLastPop = 0;
        element.InitForUse(_fOriginPosY);
        Fly(element);
    }

    private static void Fly(QuickTipsElement element)
    {
        // `age` belongs to this one flight, so toasts that overlap fade independently.
        var (rect, age) = (element._kTargetTrans, 0f);
        new Tween(element._kTarget, _fDefaultFlyTime, Rise, () => GlobalTimer.Instance.AddUpdateAction(Fade))
            .After(_fDefaultDelayTime).Unscaled().Then(Land);

        void Rise(float share) => rect.AnchoredPosition = rect.AnchoredPosition with { Y = _fOriginPosY + _fMoveUp * share };

        // At an age of 1 second the alpha is 1 - 1 / 2 = 0.5.
        void Fade(float dt) => element.SetAlpha(1 - (age += dt) / _fDefaultFlyTime);

        void Land()
        {
            // The fading must stop before the element is recycled, or it would go on changing the
            // alpha of the next message.
            GlobalTimer.Instance.RemoveUpdateAction(Fade);
            element._kTarget.Active = false;
            _kTipsQueueRecycle.Enqueue(element);
        }
    }
}
