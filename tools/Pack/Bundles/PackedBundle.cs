namespace Pack.Bundles;

/// <summary>What the last run knew of a bundle.</summary>
/// <param name="References">The addresses that it refers to, and where.</param>
internal sealed record PackedBundle(
    string Fingerprint, string File, long Size, string[] Objects, SortedDictionary<string, string?> References);
