using System.Globalization;

/// <summary>The camera's values at one moment of a showcase, and what is visible on the way there.</summary>
public sealed record CameraParameter
{
    private const int FieldCount = 14;

    private static readonly CultureInfo Culture = CultureInfo.InvariantCulture;

    /// <summary>The time of the moment, in thirtieths of a second.</summary>
    public int frame { get; init; }

    public float distance { get; init; }

    public float fov { get; init; }

    public float horAngle { get; init; }

    public float verAngle { get; init; }

    /// <summary>
    /// 1 moves from the hero to the shown entity, 2 moves back; otherwise the camera stays where the last of them led.
    /// </summary>
    public int posType { get; init; }

    public bool openShake { get; init; }

    public bool showEffect { get; init; }

    public bool hideUI { get; init; }

    public bool showTxt { get; init; }

    public float sceneShakeOffset { get; init; } = 0.1f;

    public int sceneShakeFrequency { get; init; } = 20;

    public float uiShakeOffset { get; init; } = 0.1f;

    public int uiShakeFrequency { get; init; } = 20;

    /// <summary>Reads "frame,distance,…;frame,distance,…". Throws for an incomplete entry.</summary>
    public static List<CameraParameter> StringToList(string content) =>
        [.. content.Split(';', StringSplitOptions.RemoveEmptyEntries).Select(Read)];

    public static string ListToString(IEnumerable<CameraParameter> list) => string.Concat(list.Select(static p => string.Join(',',
    [
        p.frame.ToString(Culture), p.distance.ToString(Culture), p.fov.ToString(Culture), p.horAngle.ToString(Culture),
        p.verAngle.ToString(Culture), p.posType.ToString(Culture),
        $"{p.openShake}", $"{p.showEffect}", $"{p.hideUI}", $"{p.showTxt}",
        p.sceneShakeOffset.ToString(Culture), p.sceneShakeFrequency.ToString(Culture), p.uiShakeOffset.ToString(Culture),
        p.uiShakeFrequency.ToString(Culture),
    ]) + ";"));

    private static CameraParameter Read(string text)
    {
        var fields = text.Split(',');
        if (fields.Length < FieldCount)
            throw new FormatException($"\"{text}\" is no moment of a showcase: it has {fields.Length} of {FieldCount} values.");
        return new CameraParameter
        {
            frame = Whole(0),
            distance = Number(1),
            fov = Number(2),
            horAngle = Number(3),
            verAngle = Number(4),
            posType = Whole(5),
            openShake = fields[6] == "True",
            showEffect = fields[7] == "True",
            hideUI = fields[8] == "True",
            showTxt = fields[9] == "True",
            sceneShakeOffset = Number(10),
            sceneShakeFrequency = Whole(11),
            uiShakeOffset = Number(12),
            uiShakeFrequency = Whole(13),
        };

        int Whole(int at) => int.Parse(fields[at], Culture);
        float Number(int at) => float.Parse(fields[at], Culture);
    }
}
