namespace MORV.EntityExt;

/// <summary>All flying projectiles, and those that wait to be reused.</summary>
public sealed class BulletManager : Singleton<BulletManager>, ITimer
{
    private readonly RunningSet<Bullet> bullets = new();
    private readonly CapsuleController mover;

    public BulletManager()
    {
        CTimerManager.GetInstance()?.AddUpdateAction(this, Update);
        mover = new SceneObject("Mover", Root).Add<CapsuleController>();
        GameLayer.SetLayer(mover.Object, GameLayer.Bullet);
        (mover.Radius, mover.Height, mover.StepHeight) = (0.01f, 0, 0);
    }

    internal SceneObject Root { get; } = new("_Bullet") { SurvivesSceneChange = true };

    /// <summary>Returns a new projectile; the caller must start it.</summary>
    public Bullet CreateEffect() => bullets.Create();

    /// <summary>Null if the projectile has ended.</summary>
    public Bullet? GetUpdateEffect(long id) => bullets.Find(id);

    /// <summary>Ends all projectiles without areas or jumps.</summary>
    public void DisposeAllEffect() => bullets.EndAll();

    internal void Add(Bullet bullet) => bullets.Add(bullet);

    /// <summary>
    /// Moves a small body as far as the way is free. All projectiles share this body, since they move one after another.
    /// </summary>
    internal Vector3 Move(Vector3 from, Vector3 step, out bool touchesWall)
    {
        mover.Object.Position = from;
        touchesWall = (mover.Move(step) & CollisionSides.Sides) != 0;
        return mover.Object.Position;
    }

    private void Update() => bullets.Step(CTimerManager.Instance.deltaTime);
}
