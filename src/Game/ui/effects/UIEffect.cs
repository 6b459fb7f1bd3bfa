using UIExtend;

namespace com.game.uiBase;

/// <summary>Plays the effects of its object from the beginning for some real seconds, then calls a script function.</summary>
[ForScripts]
public sealed partial class UIEffect : Component
{
    private Action? callback;

    /// <summary>The real time at which the effect began to play.</summary>
    private double deltaTime;
    private bool isPlaying;

    /// <summary>Unused by the core; scripts read and write it.</summary>
    [Stored] public string effectName = "";

    /// <summary>Duration in real seconds; -1 for an effect without an end.</summary>
    [Stored] public float duration = -1;

    /// <summary>Sets the function that is called at the end, in place of an earlier one.</summary>
    public void AddOnFinish(LuaFunction luaFunc) => callback = new ScriptListener(luaFunc).Call;

    public void Play()
    {
        // Particle emitters and animations restart when the object is activated again.
        Object.Active = false;
        Object.Active = true;
        (isPlaying, deltaTime) = (true, Clock.RealTime);
    }

    /// <summary>Hides the effect without calling the end callback.</summary>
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
        var ended = callback;
        Stop();
        // Called last, since it may play the effect again.
        ended?.Invoke();
    }
}
