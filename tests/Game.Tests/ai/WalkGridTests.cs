/*
 * Checks the walking grid that `APathingConfig` reads from JSON: which squares can be walked, how
 * places and squares turn into each other, and how boxes give the ground its height. The first
 * four tests feed one small sample through `Read`. The last takes the text that `WalkGrid` makes
 * for the court and holds the client's numbering against the server's `FightGround`.
 */
using Pack.Art.Maps;
using SampleServer;

namespace Game.Tests.Ai;

public sealed class WalkGridTests : GameTest
{
    // Squares of half a unit, the first one at (-1, -1). The second box lies over the right half of the first one. The z axes of
    // both boxes point up.
    private const string Text = """
        {"sceneId": 1001, "startX": -1, "startZ": -1, "width": 2, "height": 2, "scale": 2, "square": 1, "xLength": 4, "yLength": 4,
         "content": "1904\n0x\n1111\n", "sceneWallDic": {"3": "door", "x": "stray"},
         "posList": [{"position": [0, 1, 0], "size": [2, 1.9, 2], "rotation": [-90, 0, 0]},
                     {"position": [0.5, 2, 0], "size": [0.9, 1.9, 1], "rotation": [-90, 0, 0]}]}
        """;

    [Fact]
    public void Only_squares_with_a_number_above_zero_can_be_walked()
    {
        var grid = Read(Text);

        // The ranges run from -1 to 4, one square beyond each side of the 4 by 4 grid. The short
        // second row, the missing fourth one and the letter must all count as blocked.
        var walkable = from j in Enumerable.Range(-1, 6) from i in Enumerable.Range(-1, 6) where grid.CanWalk(i, j) select (i, j);
        Assert.Equal([(0, 0), (1, 0), (3, 0), (0, 2), (1, 2), (2, 2), (3, 2)], walkable);
        Assert.Equal(9, grid.indexArray[1, 0]);
        // Height does not matter. (0.9, -0.6) is 3.8 and 0.8 squares from the corner, so it lies
        // in (3, 0), which holds a 4. The next place lies in (2, 0), which holds a 0.
        Assert.True(grid.CanWalk(new Vector3(0.9f, 50, -0.6f)));
        Assert.False(grid.CanWalk(new Vector3(0.1f, 0, -0.9f)));
    }

    [Fact]
    public void Places_turn_into_squares_and_squares_into_places_on_the_highest_ground()
    {
        var grid = Read(Text);

        // -1.4 is 0.8 of a square to the left of the grid, yet must give column 0 and not -1.
        Assert.Equal((0, 3), grid.GetAPathingIndex(-1.4f, 0.5f));
        // A square's place is its lower corner, here -1 + 1 * 0.5 and -1 + 3 * 0.5. The first box
        // ends at a height of 1 + 2 / 2, the second at 2 + 1 / 2.
        Assert.Equal(new Vector3(-0.5f, 2, 0.5f), grid.GetAPathingPos(1, 3), Near);
        Assert.Equal(new Vector3(0.5f, 2.5f, 0), grid.GetAPathingPos((3, 2)), Near);
        Assert.Equal(APathingConfig.NoGround, grid.GetAPathingPos(9, 9).Y);
    }

    [Fact]
    public void A_box_is_covered_with_points_a_square_apart()
    {
        var box = new AreaCubeData
        {
            position = new Vector3(10, 1, 0),
            size = new Vector3(1, 2, 1.9f),
            rotation = new Vector3(0, 90, 0),
        };

        var points = Read(Text).GetRectanglePoints(box.size, box.localMatrix);

        // Two points along the box's x axis, which points backwards, by three along its z axis, which points right.
        Assert.Equal(6, points.Count);
        // Half of 1.9 to the left of 10 is 9.05. The points run along the z axis first, so the
        // fourth one is the first one's neighbour along x.
        Assert.Equal(new Vector3(9.05f, 2, 0.5f), points[0], Near);
        Assert.Equal(new Vector3(9.05f, 2, 0), points[3], Near);
    }

    [Fact]
    public void A_written_grid_reads_the_same()
    {
        // The stray key is written as 0, so the comparison starts from a written text and not from
        // the sample.
        var text = Json.Serialize(Read(Text).Serialize());

        Assert.Equal(text, Json.Serialize(Read(text).Serialize()));
        Assert.Contains("""
            "sceneWallDic":{"3":"door","0":"stray"}
            """, text);
        Assert.Equal(2, Read(text).posList.Count);
    }

    [Fact]
    public void Server_and_client_number_the_squares_of_the_court_alike()
    {
        var court = Read(WalkGrid.Make(3001, CourtMap.Build()).Text);
        var place = new Vector2(-3.5f, -16);

        // One offset goes up and the other down, so merely rounding down would miss the square
        // along z.
        var cell = FightGround.CellOf(place + new Vector2(0.2f, -0.2f));

        Assert.Equal(new Vector3(place.X, 0, place.Y), court.GetAPathingPos(cell.tx, cell.tz), Near);
    }

    private static bool Near(Vector3 a, Vector3 b) => Vector3.Distance(a, b) < 1e-4f;

    private static APathingConfig Read(string text)
    {
        var grid = new APathingConfig();
        grid.DeSerialize(new JsonNode(Json.Deserialize(text)));
        return grid;
    }
}
