namespace MORV.EntityExt;

/// <summary>Whom one mind or a whole group hates, and how much.</summary>
[ForScripts]
public abstract class AggroSet
{
    // Gap: it grows with every hit.
}
