namespace MORV.SceneExt;

/// <summary>Lets the whole place pulse between two colours.</summary>
public sealed class SceneEffectManager : Singleton<SceneEffectManager>
{
    // Gap: it pulses.

    public void BlackOut(Color color, float time, int frequency, Color refColor) { }
}
