using System.Globalization;

/// <summary>Loading pictures that come with the program, for the time before the tables are read.</summary>
internal static class StartupPictures
{
    private const float SameDistance = 1e-4f;

    /// <summary>A random picture among those nearest to the panel's ratio; null if none is for this version.</summary>
    public static LoadingPicData? Choose(float ratio)
    {
        var lines = BuiltIn.Load<BytesAsset>("Config/StartupLoading")?.Text.Trim().Split('\n') ?? [];
        LoadingPicData[] all = [.. lines.Select(Read).OfType<LoadingPicData>()];
        if (all.Length == 0) return null;
        var nearest = all.Min(Distance);
        all = Array.FindAll(all, picture => Distance(picture) - nearest < SameDistance);
        return all[RandomSource.Range(0, all.Length)];

        float Distance(LoadingPicData picture) => Math.Abs(picture.ratio - ratio);
    }

    /// <summary>Reads a line "picture;ratio;number", where the number names the version that the line is for.</summary>
    private static LoadingPicData? Read(string line)
    {
        if (line.Trim().Split(';') is not [var picture, var shape, var number, ..]) return null;
        if (!float.TryParse(shape, CultureInfo.InvariantCulture, out var ratio) || !(ratio > 0)) return null;
        if (!int.TryParse(number, CultureInfo.InvariantCulture, out var id) || !LoadingPicManager.Serves(id)) return null;
        return new LoadingPicData(LoadingPicManager.PathOf(picture), "", ratio);
    }
}
