/// <summary>The content of a loading panel.</summary>
/// <param name="picPath">The texture's path.</param>
/// <param name="tips">The tip below the picture.</param>
/// <param name="ratio">Width divided by height.</param>
public readonly record struct LoadingPicData(string picPath, string tips, float ratio);
