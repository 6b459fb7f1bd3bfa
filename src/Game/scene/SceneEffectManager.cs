namespace MORV.SceneExt;

/// <summary>Lets the colour of the whole scene pulse between two colours.</summary>
public sealed class SceneEffectManager : Singleton<SceneEffectManager>, ITimer
{
    public const string GLOBAL_SCENE_COLOR = "_GlobalSceneColor";

    private static readonly ShaderName SceneColor = GLOBAL_SCENE_COLOR;

    private readonly Color _defaultColor = Color.White;
    private Color _mainColor;
    private Color _refColor;
    private float _timer;
    private int _frequency;

    public SceneEffectManager() => CTimerManager.GetInstance()?.AddUpdateAction(this, OnUpdate);

    /// <summary>Starts a new pulse in place of a running one.</summary>
    /// <param name="frequency">Changes between the colours in a second; 0 holds the main colour.</param>
    public void BlackOut(Color color, float time, int frequency, Color refColor) =>
        (_mainColor, _refColor, _timer, _frequency) = (color, refColor, time, frequency);

    public void OnUpdate()
    {
        if (_timer <= 0) return;
        _timer -= CTimerManager.Instance.deltaTime;
        var color = _timer <= 0 ? _defaultColor : Color.Lerp(_mainColor, _refColor, Swing(_timer * _frequency));
        ShaderGlobals.Set(SceneColor, color);
    }

    /// <summary>From 0 to 1 and back as time goes on.</summary>
    private static float Swing(float way) => 1 - MathF.Abs(way % 2 - 1);
}
