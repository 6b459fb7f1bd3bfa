namespace MORV.EntityExt;

/// <summary>The plain shadow, for when figures throw none of their own shape.</summary>
public sealed class ShadowCtrl : EntityCtrlBase
{
    // Gap: it is shown.

    public bool IsVisible { get; set; }

    public override void OnReset() { }

    public override void OnUpdate(float deltaTime) { }

    public void InitShadow() { }

    public void SetShadowVisible() { }
}
