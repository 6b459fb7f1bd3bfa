namespace MORV.EntityExt;

/// <summary>An invisible body that tests how far an entity of a given size can move, and where the ground is.</summary>
public sealed class MotionProxy(string name)
{
    private const int GroundSteps = 10;

    private static SceneObject? sGoRoot;
    private static MotionProxy? sDefault;

    private CapsuleController? _Proxy;

    /// <summary>Shared by all callers that need it only within one call.</summary>
    public static MotionProxy Default => sDefault ??= new MotionProxy("DefaultProxy");

    public void SetParam(Vector3 center, float radius, float height)
    {
        var proxy = GetProxy();
        (proxy.Centre, proxy.Radius, proxy.Height) = (center, radius, height);
    }

    /// <summary>True if there was an obstacle.</summary>
    public bool ProbePoint(Vector3 sPoint, Vector3 dir, float distance, out Vector3 rPoint) =>
        ProbePoint(sPoint, sPoint + dir * distance, out rPoint);

    public bool ProbePoint(Vector3 sPoint, Vector3 tPoint, out Vector3 rPoint)
    {
        var proxy = GetProxy();
        proxy.Object.Position = sPoint;
        var touched = proxy.Move(tPoint - sPoint) != CollisionSides.None;
        rPoint = proxy.Object.Position;
        return touched;
    }

    /// <summary>Moves down in growing steps, up to 1.4 times `maxHeight`; true if the body reached the ground.</summary>
    public bool ProbeGround(Vector3 point, float maxHeight, out Vector3 groundPoint)
    {
        var proxy = GetProxy();
        proxy.Object.Position = point;
        var step = maxHeight / GroundSteps;
        var fall = step;
        var landed = false;
        for (var k = 1; !landed && fall <= maxHeight && fall > 0; fall += step * k++)
            landed = (proxy.Move(new Vector3(0, -fall, 0)) & CollisionSides.Below) != 0;
        groundPoint = proxy.Object.Position;
        return landed;
    }

    public bool ProbeGround(Vector3 sPoint, Vector3 tPoint, float maxHeight, out Vector3 groundPoint)
    {
        ProbePoint(sPoint, tPoint, out var reached);
        return ProbeGround(reached, maxHeight, out groundPoint);
    }

    private CapsuleController GetProxy()
    {
        if (_Proxy.Exists()) return _Proxy;
        if (!sGoRoot.Exists()) sGoRoot = new SceneObject("_MotionProxy") { SurvivesSceneChange = true };
        var body = new SceneObject(name, sGoRoot);
        GameLayer.SetLayer(body, GameLayer.IgnoreNPC);
        _Proxy = body.Add<CapsuleController>();
        (_Proxy.Centre, _Proxy.Radius, _Proxy.Height) = (new Vector3(0, 0.5f, 0), 0.5f, 1);
        return _Proxy;
    }
}
