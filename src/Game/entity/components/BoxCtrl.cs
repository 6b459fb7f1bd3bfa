/*
 * Puts a collider and a forwarding script on the entity's scene object and hands contacts to the
 * callbacks of whoever sets up the box. OnInitialize must come first, because all other members
 * use the two components it adds. InitBoxCtrl then sets size, callbacks and switches; from there a
 * contact goes through MonoBoxCtrl to the matching callback, if there is one. OnDispose turns both
 * components off and drops the callbacks but leaves the components on the object, so OnReset can
 * turn them on again.
 */
namespace MORV.EntityExt;

/// <summary>A box around an entity that reports collisions.</summary>
public sealed class BoxCtrl : EntityCtrlBase
{
    private BoxCollider _BoxCollider = null!;
    private MonoBoxCtrl _MonoBoxCtrl = null!;

    public bool IsTrigger
    {
        set => _BoxCollider.IsTrigger = value;
    }

    public bool IsScriptEnabled
    {
        set => _MonoBoxCtrl.Enabled = value;
    }

    public override void OnInitialize(EntityBase entity)
    {
        base.OnInitialize(entity);
        _BoxCollider = entity.sceneObject.Add<BoxCollider>();
        _MonoBoxCtrl = entity.sceneObject.Add<MonoBoxCtrl>();
    }

    /// <summary>
    /// After OnDispose this brings back the box with its last size but without callbacks, so
    /// contacts go unreported until InitBoxCtrl runs.
    /// </summary>
    public override void OnReset() => Switch(true);

    public override void OnUpdate(float deltaTime) { }

    public override void OnDispose()
    {
        Switch(false);
        (_MonoBoxCtrl.TriggerEnter, _MonoBoxCtrl.TriggerStay, _MonoBoxCtrl.TriggerExit) = (null, null, null);
    }

    /// <param name="isScriptEnabled">Enables both the reports and the box itself.</param>
    public void InitBoxCtrl(Vector3 boxSize, Action<Collider>? enter, Action<Collider>? stay, Action<Collider>? exit,
        bool isTrigger, bool isScriptEnabled)
    {
        // Setting IsScriptEnabled later does not touch the collider, so a box set up with false
        // stays off until OnReset or another InitBoxCtrl.
        _BoxCollider.Enabled = isScriptEnabled;
        _BoxCollider.Size = boxSize;
        // Lifts the box by half its height so that its bottom lies at the object's origin: a
        // height of 2 gives a centre at 1 and a box from 0 to 2.
        _BoxCollider.Centre = new Vector3(0, boxSize.Y * 0.5f, 0);
        (_MonoBoxCtrl.TriggerEnter, _MonoBoxCtrl.TriggerStay, _MonoBoxCtrl.TriggerExit) = (enter, stay, exit);
        IsTrigger = isTrigger;
        IsScriptEnabled = isScriptEnabled;
    }

    private void Switch(bool on)
    {
        _BoxCollider.Enabled = on;
        IsTrigger = on;
        IsScriptEnabled = on;
    }
}

/// <summary>Forwards the collisions of its object.</summary>
public sealed class MonoBoxCtrl : Component
{
    public Action<Collider>? TriggerEnter { get; set; }

    public Action<Collider>? TriggerStay { get; set; }

    public Action<Collider>? TriggerExit { get; set; }

    protected override void OnContactEnter(Collider other) => TriggerEnter?.Invoke(other);

    protected override void OnContactStay(Collider other) => TriggerStay?.Invoke(other);

    protected override void OnContactExit(Collider other) => TriggerExit?.Invoke(other);
}
