using System.Globalization;

/// <summary>The loading pictures that come with the program, for the time before the tables are there.</summary>
internal static class StartupPictures
{
    private const float SameDistance = 1e-4f;

    /// <summary>One of those that come nearest to the panel's shape; null when none serves this version.</summary>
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

    /// <summary>"picture;ratio;number", where the number tells which version the line serves.</summary>
    private static LoadingPicData? Read(string line)
    {
        if (line.Trim().Split(';') is not [var picture, var shape, var number, ..]) return null;
        if (!float.TryParse(shape, CultureInfo.InvariantCulture, out var ratio) || !(ratio > 0)) return null;
        if (!int.TryParse(number, CultureInfo.InvariantCulture, out var id) || !LoadingPicManager.Serves(id)) return null;
        return new LoadingPicData(LoadingPicManager.PathOf(picture), "", ratio);
    }
}
