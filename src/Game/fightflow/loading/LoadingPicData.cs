/// <summary>What a loading panel shows.</summary>
/// <param name="picPath">The texture.</param>
/// <param name="tips">The line of talk below it.</param>
/// <param name="ratio">The picture's width by its height.</param>
public readonly record struct LoadingPicData(string picPath, string tips, float ratio);
