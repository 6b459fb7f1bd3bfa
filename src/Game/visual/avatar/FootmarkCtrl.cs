namespace MORV.EntityExt;

/// <summary>Footmarks that stay for a moment.</summary>
public sealed class FootmarkCtrl : EntityCtrlBase
{
    // Gap: they are left.

    public override void OnReset() { }

    public override void OnUpdate(float deltaTime) { }

    /// <summary>The effect, how long one stays, how often one comes, and where the left foot steps.</summary>
    public void InitFootmarkCtrl(int[]? args) { }
}
