namespace Pack.Bundles;

/// <summary>What the last run knew of a bundle.</summary>
internal sealed record PackedBundle(string Fingerprint, string File, long Size, string[] Objects, string[] References);
