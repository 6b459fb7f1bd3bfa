using GameBase.UtilsExt;

namespace MORV.EntityExt.Buffers;

/// <summary>One buff on an entity. Its kinds are found as <c>ClassList&lt;BuffBase&gt;.Find(kind)</c>.</summary>
[Listed]
public abstract class BuffBase
{
    // Gap: a buff's record, its lifetime and its effects.
}
