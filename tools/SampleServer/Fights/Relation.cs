namespace SampleServer;

/// <summary>What a target is to the caster. A skill names the relations that it reaches.</summary>
[Flags]
internal enum Relation
{
    Self = 1,
    Friend = 2,
    Enemy = 4,
}
