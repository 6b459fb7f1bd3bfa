using System.Numerics;

namespace SampleServer;

/// <summary>Where a fight takes place: a row of the table of fights, and the places from which its sides begin.</summary>
internal sealed class FightGround
{
    private const int PlacesOfASide = 4;

    private readonly Vector3[] places;

    private FightGround(int stage, Vector3[] places) => (Stage, this.places) = (stage, places);

    public int Stage { get; }

    /// <summary>Null for a fight that the tables do not know.</summary>
    public static FightGround? Find(DesignTables tables, int stage)
    {
        if (tables.Find("FightMake", stage)?.Int("SceneID") is not { } scene || tables.Find("Scene", scene) is not { } row) return null;
        return new FightGround(stage, [.. Enumerable.Range(1, 2 * PlacesOfASide).Select(i => new Vector3(row.Floats("BornPos" + i)))]);
    }

    /// <summary>The place of the side's first, second and so on.</summary>
    public Vector3 PlaceOf(bool isOwnSide, int number) => places[(isOwnSide ? 0 : PlacesOfASide) + number];
}
