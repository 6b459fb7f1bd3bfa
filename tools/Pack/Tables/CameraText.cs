/*
 * Checks the camera values in table cells and returns the fault as text, or null if there is none.
 * The table and column select the kind of view, and the second FindFault compares the count of
 * values with what that mode needs. Paths are instead parsed by way of trial, with the client's
 * own parser.
 */
using MORV.SceneExt;

namespace Pack.Tables;

/// <summary>Finds views that the client would ignore, since the number of their values is wrong.</summary>
internal static class CameraText
{
    /// <summary>
    /// The order matters: a scene with more values than a plain view is judged as a view from the
    /// air, and one with fewer falls through to the plain view.
    /// </summary>
    public static string? FindFault(string table, string column, string[] cells) => (table, column) switch
    {
        ("Scene", "Camera") when cells.Length > CameraCtrlFollow.ValueCount => FindFault(CameraMode.FollowInAir, cells.Length),
        ("Scene", "Camera") or ("Copy", "CameraParam") => FindFault(CameraMode.Follow, cells.Length),
        ("EntityStage", "ShowStage") => FindFaultInPath(string.Join(';', cells)),
        _ => null,
    };

    /// <summary>
    /// Modes without a rule pass with any count. Slow motion accepts 2 or 4 values, but not 0 or 3.
    /// </summary>
    public static string? FindFault(CameraMode mode, int count)
    {
        var (isRight, wanted) = mode switch
        {
            CameraMode.Follow => (count == CameraCtrlFollow.ValueCount, $"a view has {CameraCtrlFollow.ValueCount} values"),
            CameraMode.FollowInAir => (
                count >= CameraCtrlFollow.ValueCount && (count - CameraCtrlFollow.ValueCount) % CameraParam.StructSize == 0,
                $"a view from the air has {CameraCtrlFollow.ValueCount} values, and {CameraParam.StructSize} for each anchor"),
            CameraMode.FocusKill => (
                count == SceneBase.FocusKillValues, $"the view of a kill has {SceneBase.FocusKillValues} values"),
            CameraMode.Blur => (
                count >= ChapterTrigger_Camera.BlurValues, $"a blur has {ChapterTrigger_Camera.BlurValues} values"),
            CameraMode.SlowMotion => (count > 0 && count % 2 == 0, "slow motion has pairs of values"),
            _ => (true, ""),
        };
        return isRight ? null : $"{wanted}, not {count}";
    }

    /// <summary>
    /// The parser takes the whole path as one text, so the caller joins the cells with semicolons
    /// again.
    /// </summary>
    private static string? FindFaultInPath(string path)
    {
        try
        {
            CameraParameter.StringToList(path);
            return null;
        }
        catch (Exception exception) when (exception is FormatException or OverflowException)
        {
            return exception.Message.TrimEnd('.');
        }
    }
}
