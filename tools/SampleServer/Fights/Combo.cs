namespace SampleServer;

/// <summary>One part of a chained skill.</summary>
/// <param name="LinksAt">Seconds after which the next combo can follow.</param>
internal sealed record Combo(SkillEvent[] Events, float LinksAt);
