using System.Text;
using System.Text.Json;
using Engine;

namespace Pack.Art.Maps;

/// <summary>The grid of walkable cells that the server's cell numbers refer to, taken from a map's navigation mesh.</summary>
internal static class WalkGrid
{
    private const int CellsInUnit = 2;

    /// <summary>The text's name is that of the scene behind "Scene".</summary>
    public static BytesAsset Make(int sceneId, string sceneName, int half, IEnumerable<Asset> map)
    {
        var mesh = map.OfType<NavMesh>().Single();
        var length = half * 2 * CellsInUnit;
        var cells = new StringBuilder();
        for (var z = 0; z < length; z++)
        {
            if (z > 0) cells.Append('\n');
            for (var x = 0; x < length; x++)
                cells.Append(IsWalkable(mesh, (x + 0.5f) / CellsInUnit - half, (z + 0.5f) / CellsInUnit - half) ? '1' : '0');
        }
        return new BytesAsset("FindingConfs_" + sceneName["Scene".Length..], JsonSerializer.SerializeToUtf8Bytes(new
        {
            sceneId,
            startX = -half,
            startZ = -half,
            width = half * 2,
            height = half * 2,
            scale = CellsInUnit,
            square = 1,
            xLength = length,
            yLength = length,
            content = cells.ToString(),
            // Both maps are level: one box whose upper side is the ground. It is turned, as the height is read along its z axis.
            posList = new[]
            {
                new { position = new[] { 0, -1, 0 }, size = new[] { half * 2, half * 2, 2 }, rotation = new[] { -90, 0, 0 } },
            },
            sceneWallDic = new Dictionary<string, string>(),
        }));
    }

    private static bool IsWalkable(NavMesh mesh, float x, float z)
    {
        foreach (ref readonly var field in mesh.Fields)
            if (field.Contains(x, z)) return true;
        return false;
    }
}
