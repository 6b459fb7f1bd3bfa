namespace GameBase.UtilsExt;

public static partial class UtilsExtends
{
    public static int DEFAULT_SCREEN_WIDTH = 1334;
    public static int DEFAULT_SCREEN_HEIGHT = 750;

    private const float HiddenDepth = -10000;

    /// <summary>Whether the object exists and is active, including its parents.</summary>
    public static bool GetActive(this SceneObject? target) => target.Exists() && target.ActiveInScene;

    public static void SetActiveExt(this SceneObject? target, bool active)
    {
        if (target.Exists()) target.Active = active;
    }

    /// <summary>Hides or shows an object by its depth; it stays active.</summary>
    public static void SetActiveZExt(this SceneObject? target, bool active)
    {
        if (!target.Exists()) return;
        var place = target.Position with { Z = active ? 0 : HiddenDepth };
        if (!Space.Same(place, target.Position)) target.Position = place;
    }

    /// <summary>Hides an object by moving it far away, and shows it by moving it back; it stays active.</summary>
    public static void SetActiveSelf(this SceneObject? target, bool active)
    {
        if (!target.Exists()) return;
        var away = target.Get<MovedAway>();
        if (active) away?.ComeBack();
        else if (away is null && target.Active) target.Add<MovedAway>().Leave();
    }

    public static void SetParentExt(this SceneObject? target, SceneObject? parent, bool keepWorldPose)
    {
        if (target.Exists()) target.SetParent(parent, keepWorldPose);
    }

    public static void ResetLocalPosition(this SceneObject target) => target.LocalPosition = Vector3.Zero;

    public static void ResetLocalRotation(this SceneObject target) => target.LocalRotation = Quaternion.Identity;

    public static void ResetLocalScale(this SceneObject target) => target.LocalScale = Vector3.One;

    public static void ResetAll(this SceneObject target)
    {
        target.ResetLocalPosition();
        target.ResetLocalRotation();
        target.ResetLocalScale();
    }

    public static Vector3 SetX(this SceneObject target, float x) => target.Position = target.Position with { X = x };

    public static Vector3 SetY(this SceneObject target, float y) => target.Position = target.Position with { Y = y };

    public static Vector3 SetZ(this SceneObject target, float z) => target.Position = target.Position with { Z = z };

    public static Quaternion SetRotateX(this SceneObject target, float angle) =>
        Turn(target, target.LocalAngles with { X = angle });

    public static Quaternion SetRotateY(this SceneObject target, float angle) =>
        Turn(target, target.LocalAngles with { Y = angle });

    public static Quaternion SetRotateZ(this SceneObject target, float angle) =>
        Turn(target, target.LocalAngles with { Z = angle });

    /// <summary>
    /// Converts a position in a camera's view, 0 to 1, to units from the centre of a screen of the reference size.
    /// </summary>
    public static Vector2 ViewToAnchroed(this Vector3 view) =>
        new((view.X - 0.5f) * DEFAULT_SCREEN_WIDTH, (view.Y - 0.5f) * DEFAULT_SCREEN_HEIGHT);

    private static Quaternion Turn(SceneObject target, Vector3 angles)
    {
        target.LocalAngles = angles;
        return target.LocalRotation;
    }
}
