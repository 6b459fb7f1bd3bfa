namespace SampleServer;

/// <summary>Whom a skill reaches, seen from its caster.</summary>
[Flags]
internal enum Relation
{
    Self = 1,
    Friend = 2,
    Enemy = 4,
}
