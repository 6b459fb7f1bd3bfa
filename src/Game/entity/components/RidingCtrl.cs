namespace MORV.EntityExt;

/// <summary>The mount below a hero. The hero himself drives it.</summary>
public sealed class RidingCtrl
{
    private EntityHero? hero;

    // Gap: the mount loads, carries the hero and moves with him.

    public void OnInitialize(EntityHero entity) => hero = entity;

    public void OnReset() { }

    public void OnDispose() { }

    public void EnableRiding(bool enable) { }

    public void ShowModel() { }

    public void SetModelTransparent(bool isTransparent, float alpha) { }

    public void SetMovingState(bool isMove) { }
}
