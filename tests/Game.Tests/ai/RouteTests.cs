/*
 * Checks the routes that CrossMoveManager finds between maps joined by portals. Portals builds the
 * table, and the manager is then asked for stored routes and for a run to a given point.
 */
using System.Globalization;

namespace Game.Tests.Ai;

public sealed class RouteTests : GameTest
{
    public RouteTests() => SampleData.Import();

    [Fact]
    public void Of_several_paths_into_one_map_the_last_one_found_is_kept()
    {
        // Portals lead from map 1 to 2 and 3, from 2 to 3, and from 3 to 1.
        SetTable(Portals((1, 2), (1, 3), (2, 3), (3, 1)));

        var routes = new CrossMoveManager();

        Assert.Equal([1, 3], routes.GetMoveInfoList(1, 3)!.Select(static leg => leg.desMapId));
        Assert.Equal([3, 1, 2], routes.GetMoveInfoList(3, 2)!.Select(static leg => leg.desMapId));
        // Portal 4 leads out of map 3 and portal 1 out of map 1, so the legs end at 4, at 1 and at
        // the given point 9.
        var run = routes.GetRunCrossMoveInfo(3, 2, new Vector3(9), null, true)!;
        Assert.Equal([new Vector3(4), new Vector3(1), new Vector3(9)], run.moveInfoList.Select(static leg => leg.desPos));
        // The run must not write its goal into the stored route.
        Assert.Equal(Vector3.Zero, routes.GetMoveInfoList(3, 2)![^1].desPos);
        Assert.Null(routes.GetRunCrossMoveInfo(1, 9, Vector3.Zero, null, true));
    }

    /// <summary>
    /// Position and ID share one number, so a leg's position tells its portal.
    /// </summary>
    private static ConfigSerDataSceneEntity[] Portals(params (int From, int To)[] links) => [.. links.Select(static (link, i) =>
        new ConfigSerDataSceneEntity
        {
            key = $"{i + 1}",
            ID = i + 1,
            CharIdArr = [211],
            BornScene = link.From,
            BornPos = [i + 1, i + 1, i + 1],
            Thing = [link.To.ToString(CultureInfo.InvariantCulture)],
        })];
}
