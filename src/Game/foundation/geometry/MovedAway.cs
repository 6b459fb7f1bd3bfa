namespace GameBase.UtilsExt;

/// <summary>Moves its object far away to hide it, and remembers its place, also in copies.</summary>
public sealed partial class MovedAway : Component
{
    private static readonly Vector3 Offset = new(10000);

    [Stored] private Vector3 home;
    [Stored] private Vector3 exile;

    public void Leave()
    {
        home = Object.Position;
        Object.Position += Offset;
        exile = Object.Position;
    }

    /// <summary>
    /// Moves the object back. Movements by other code meanwhile are kept; an object that such code has already moved back stays
    /// there.
    /// </summary>
    public void ComeBack()
    {
        var moved = Object.Position - exile;
        if (moved.Length() < Offset.X) Object.Position = home + moved;
        DestroyNow();
    }
}
