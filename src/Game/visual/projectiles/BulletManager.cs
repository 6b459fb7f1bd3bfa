namespace MORV.EntityExt;

/// <summary>All projectiles that fly, and those that wait to be used again.</summary>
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

    /// <summary>The caller starts it.</summary>
    public Bullet CreateEffect() => bullets.Create();

    /// <summary>Null once it has ended.</summary>
    public Bullet? GetUpdateEffect(long id) => bullets.Find(id);

    /// <summary>Nothing comes of their end.</summary>
    public void DisposeAllEffect() => bullets.EndAll();

    internal void Add(Bullet bullet) => bullets.Add(bullet);

    /// <summary>How far something small gets. One body moves for all, since they move one after another.</summary>
    internal Vector3 Move(Vector3 from, Vector3 step, out bool touchesWall)
    {
        mover.Object.Position = from;
        touchesWall = (mover.Move(step) & CollisionSides.Sides) != 0;
        return mover.Object.Position;
    }

    private void Update() => bullets.Step(CTimerManager.Instance.deltaTime);
}
