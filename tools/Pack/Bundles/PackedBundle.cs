namespace Pack.Bundles;

/// <summary>A bundle as the last run recorded it.</summary>
/// <param name="References">The addresses that the bundle refers to, and the places of these references.</param>
internal sealed record PackedBundle(
    string Fingerprint, string File, long Size, string[] Objects, SortedDictionary<string, string?> References);
