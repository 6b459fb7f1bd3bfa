using System.Numerics;
using Client;

namespace SampleServer;

/// <summary>Where a fight takes place: a row of the table of fights, and the places from which its sides begin.</summary>
internal sealed class FightGround
{
    private const int PlacesOfASide = 4;
    private const int CellsInUnit = 2;

    /// <summary>The corner from which the cells of the bamboo court are counted; all fights take place there.</summary>
    private static readonly Vector2 FirstCell = new(-16, -26);

    /// <summary>The court's yard between basin and fallen column, in which the server's fights take place.</summary>
    private static readonly Vector2 Southwest = new(-6, -19), Northeast = new(6, -4);

    private readonly Vector3[] places;
    private readonly Wall[] walls;

    /// <summary>Half of a hero's width.</summary>
    private readonly float radius;

    private FightGround(int stage, float seconds, Vector3[] places, Wall[] walls, float radius) =>
        (Stage, Seconds, this.places, this.walls, this.radius) = (stage, seconds, places, walls, radius);

    public int Stage { get; }

    /// <summary>The longest time that the fight may take.</summary>
    public float Seconds { get; }

    /// <summary>Null for a fight that the tables do not know.</summary>
    public static FightGround? Find(DesignTables tables, int stage)
    {
        const float milliseconds = 1000, hundredths = 100, usualWidth = 50;
        if (tables.Find("FightMake", stage) is not { } fight) return null;
        if (tables.Find("Scene", fight.Int("SceneID")) is not { } row) return null;
        var seconds = fight.Int("FinishTime") is > 0 and var time ? time / milliseconds : float.MaxValue;
        var places = Enumerable.Range(1, 2 * PlacesOfASide).Select(i => new Vector3(row.Floats("BornPos" + i)));
        var radius = tables["Hero"][0].Floats("BodySize").FirstOrDefault(usualWidth) / hundredths / 2;
        return new FightGround(stage, seconds, [.. places], tables.Walls, radius);
    }

    /// <summary>
    /// Where a side's fighter stands when the fight begins. The hero has the number 0, and a place that no pet shares.
    /// </summary>
    public Vector3 PlaceOf(bool isOwnSide, int number) =>
        places[(isOwnSide ? 0 : PlacesOfASide) + (number == 0 ? 0 : 1 + (number - 1) % (PlacesOfASide - 1))];

    /// <summary>The nearest place in the yard.</summary>
    public static Vector2 Inside(Vector2 place) => Vector2.Clamp(place, Southwest, Northeast);

    /// <summary>The cell of the walk grid that is nearest to a place.</summary>
    public static p_tile CellOf(Vector2 place)
    {
        var cell = (place - FirstCell) * CellsInUnit;
        return new p_tile { tx = (int)MathF.Round(cell.X), tz = (int)MathF.Round(cell.Y) };
    }

    /// <summary>Where a thrown fighter lands: no farther out of the yard than it stood.</summary>
    public Vector2 LandingOf(Vector2 from, Vector2 to) =>
        StepOf(from, Vector2.Clamp(to, Vector2.Min(from, Southwest), Vector2.Max(from, Northeast)));

    /// <summary>Where a step ends. It leads on along walls, but a dash ends at the first one.</summary>
    public Vector2 StepOf(Vector2 from, Vector2 to, bool isDash = false)
    {
        // Longer parts would lead around corners that stop the client. The limit counts for places outside of all maps.
        const float longest = 0.025f, most = 1000;
        var parts = (int)Math.Min(Vector2.Distance(from, to) / longest, most) + 1;
        var part = (to - from) / parts;
        from = Free(from);
        for (var i = 0; i < parts; i++)
        {
            var (start, wanted) = (from, from + part);
            from = Free(wanted);
            // In a corner, two walls would push the fighter back and forth.
            if (Vector2.Dot(from - start, part) <= 0) return start;
            if (isDash && from != wanted) break;
        }
        return from;

        Vector2 Free(Vector2 place) => walls.Aggregate(place, (place, wall) => wall.PushOut(place, radius));
    }
}
