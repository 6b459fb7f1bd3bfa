namespace MORV.EntityExt;

/// <summary>
/// Plays a birth as the row of "EntityBorn" describes it. Until it is over, no search finds the entity, and the entity does
/// nothing. This component also ends a life of limited time.
/// </summary>
public sealed class BornCtrl : EntityCtrlBase
{
    private static readonly bool resets = GameReset.Join(static () => _ConfigEntityBorn = null);
    private static ConfigSerCsv<ConfigSerDataEntityBorn>? _ConfigEntityBorn;

    private readonly EntityBornLiftTime _BornLifeTime = new();
    private readonly EntityShow show = new();
    private OnBorn? _OnBorn;

    public bool isBorn { get; private set; }

    public static void ParseEntityBornConfig() => _ConfigEntityBorn = new("EntityBorn", true);

    public override void OnInitialize(EntityBase entity)
    {
        base.OnInitialize(entity);
        _BornLifeTime.OnInit(this);
        show.OnInit(this);
    }

    /// <summary>Without a row, or with times of 0, the birth is over when this method returns.</summary>
    public void InitBornCtrl(int id, int lifeTime, OnBorn? onBorn)
    {
        _OnBorn = onBorn;
        _BornLifeTime.OnReset(0, lifeTime);
        if (id == 0 || _ConfigEntityBorn?[id] is not { } row)
        {
            Finish();
            return;
        }
        show.Reset(row);
        OnUpdate(0);
    }

    public override void OnReset() => isBorn = false;

    public override void OnUpdate(float deltaTime)
    {
        if (isBorn) _BornLifeTime.OnUpdate(deltaTime);
        else if (show.OnUpdate(deltaTime)) Finish();
    }

    public override void OnDispose()
    {
        isBorn = false;
        _BornLifeTime.OnDispose();
        show.OnDispose();
    }

    private void Finish()
    {
        isBorn = true;
        _OnBorn?.Invoke();
    }
}
