namespace GameBase.UtilsExt;

/// <summary>Holds its object far from everything and remembers where it came from, in copies too.</summary>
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

    /// <summary>Moves that others made in the meantime count, and who was put back among the others stays there.</summary>
    public void ComeBack()
    {
        var moved = Object.Position - exile;
        if (moved.Length() < Offset.X) Object.Position = home + moved;
        DestroyNow();
    }
}
