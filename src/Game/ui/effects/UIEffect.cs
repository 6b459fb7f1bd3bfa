using UIExtend;

namespace com.game.uiBase;

/// <summary>Plays what its object shows from the beginning, for some real seconds, and tells a script when they are over.</summary>
[ForScripts]
public sealed partial class UIEffect : Component
{
    private Action? callback;
    private float deltaTime;
    private bool isPlaying;

    /// <summary>For the scripts' own use.</summary>
    [Stored] public string effectName = "";

    /// <summary>Real seconds; -1 for an effect without an end.</summary>
    [Stored] public float duration = -1;

    /// <summary>Replaces the function called at the end.</summary>
    public void AddOnFinish(LuaFunction luaFunc) => callback = new ScriptListener(luaFunc).Call;

    public void Play()
    {
        // Switched on again, emitters and animations begin anew.
        Object.Active = false;
        Object.Active = true;
        (isPlaying, deltaTime) = (true, Clock.RealTime);
    }

    /// <summary>Hides the effect without calling its end callback.</summary>
    public void Stop()
    {
        isPlaying = false;
        Object.Active = false;
        callback = null;
    }

    public void DestroySelf() => Object.Destroy();

    protected override void OnStep()
    {
        if (duration == -1 || !isPlaying || Clock.RealTime - deltaTime < duration) return;
        deltaTime = Clock.RealTime;
        callback?.Invoke();
        Stop();
    }
}
