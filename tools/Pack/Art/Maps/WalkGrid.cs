using System.Numerics;
using System.Text;
using System.Text.Json;
using Engine;

namespace Pack.Art.Maps;

/// <summary>The grid of walkable cells that the server's cell numbers refer to, taken from a map's navigation mesh.</summary>
internal static class WalkGrid
{
    private const int CellsInUnit = 2;

    /// <summary>The name of the text ends like that of the scene, without "Scene".</summary>
    public static BytesAsset Make(int sceneId, MapBuilder map)
    {
        var (mesh, area) = (map.MakeNavMesh(), map.Area);
        var (width, depth) = ((int)area.Size.X, (int)area.Size.Z);
        var (columns, rows) = (width * CellsInUnit, depth * CellsInUnit);
        var cells = new StringBuilder();
        for (var z = 0; z < rows; z++)
        {
            if (z > 0) cells.Append('\n');
            for (var x = 0; x < columns; x++)
            {
                var (middleX, middleZ) = (area.Min.X + (x + 0.5f) / CellsInUnit, area.Min.Z + (z + 0.5f) / CellsInUnit);
                cells.Append(IsWalkable(mesh, middleX, middleZ) ? '1' : '0');
            }
        }
        return new BytesAsset("FindingConfs_" + map.Name["Scene".Length..], JsonSerializer.SerializeToUtf8Bytes(new
        {
            sceneId,
            startX = area.Min.X,
            startZ = area.Min.Z,
            width,
            height = depth,
            scale = CellsInUnit,
            square = 1,
            xLength = columns,
            yLength = rows,
            content = cells.ToString(),
            posList = map.Terraces.Select(static t => Level(t.Middle, t.Size, t.Height))
                .Prepend(Level(new Vector2(area.Centre.X, area.Centre.Z), new Vector2(width, depth), 0)),
            sceneWallDic = new Dictionary<string, string>(),
        }));
    }

    /// <summary>A box whose upper side is level ground. The box is tilted, since the height is read along its z axis.</summary>
    private static object Level(Vector2 middle, Vector2 size, float height) => new
    {
        position = new[] { middle.X, height - 1, middle.Y },
        size = new[] { size.X, size.Y, 2 },
        rotation = new[] { -90, 0, 0 },
    };

    private static bool IsWalkable(NavMesh mesh, float x, float z)
    {
        foreach (ref readonly var field in mesh.Fields)
            if (field.Contains(x, z)) return true;
        return false;
    }
}
