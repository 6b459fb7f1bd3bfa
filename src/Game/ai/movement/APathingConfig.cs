using System.Globalization;

namespace MORV.SceneExt;

/// <summary>
/// The ground of a map in squares: which of them are walkable, and their height, which comes from the upper sides of boxes. The
/// server names places by these squares.
/// </summary>
public sealed class APathingConfig
{
    /// <summary>The height of a square without ground.</summary>
    public const float NoGround = int.MinValue;

    public int sceneId;
    public float startX;
    public float startZ;
    public float width;
    public float height;
    public int scale;
    public int square;
    public int xLength;
    public int yLength;
    public string content = "";

    private readonly List<AreaCubeData> m_PosList = [];
    private readonly Dictionary<int, string> m_SceneWallDic = [];
    private int[,]? _indexArray;

    public List<AreaCubeData> posList => m_PosList;

    public Dictionary<int, string> sceneWallDic => m_SceneWallDic;

    /// <summary>The width of a square.</summary>
    public float gridWidth => (float)square / scale;

    /// <summary>The numbers of the squares: 0 is blocked, and so is a square that the text lacks.</summary>
    public int[,] indexArray => _indexArray ??= ReadCells();

    public void DeSerialize(JsonNode json)
    {
        sceneId = json["sceneId"].toInt();
        startX = json["startX"].toFloat();
        startZ = json["startZ"].toFloat();
        width = json["width"].toFloat();
        height = json["height"].toFloat();
        scale = json["scale"].toInt();
        square = json["square"].toInt();
        xLength = json["xLength"].toInt();
        yLength = json["yLength"].toInt();
        content = json["content"].toString();
        _indexArray = null;
        m_PosList.Clear();
        foreach (var item in json["posList"].toList())
        {
            var box = new AreaCubeData();
            box.DeSerialize(item);
            m_PosList.Add(box);
        }
        m_SceneWallDic.Clear();
        foreach (var (key, wall) in json["sceneWallDic"].toDict())
            m_SceneWallDic[int.TryParse(key, CultureInfo.InvariantCulture, out var id) ? id : 0] = wall.toString();
    }

    public Dictionary<string, object?> Serialize()
    {
        var saved = new Dictionary<string, object?>
        {
            ["sceneId"] = sceneId,
            ["startX"] = startX,
            ["startZ"] = startZ,
            ["width"] = width,
            ["height"] = height,
            ["scale"] = scale,
            ["square"] = square,
            ["xLength"] = xLength,
            ["yLength"] = yLength,
            ["content"] = content,
            ["sceneWallDic"] = m_SceneWallDic.ToDictionary(
                static w => w.Key.ToString(CultureInfo.InvariantCulture),
                static w => w.Value),
        };
        if (m_PosList.Count > 0) saved["posList"] = m_PosList.ConvertAll(static box => box.Serialize());
        return saved;
    }

    /// <summary>The square of a place. A place less than one square before the first one counts as the first.</summary>
    public (int X, int Z) GetAPathingIndex(float x, float z) =>
        ((int)((x - startX) * scale / square), (int)((z - startZ) * scale / square));

    public (int X, int Z) GetAPathingIndex(Vector3 place) => GetAPathingIndex(place.X, place.Z);

    /// <summary>The corner of a square on the ground; its height is <see cref="NoGround"/> if there is no ground.</summary>
    public Vector3 GetAPathingPos(int i, int j)
    {
        var place = new Vector3(startX + i * gridWidth, NoGround, startZ + j * gridWidth);
        foreach (var box in m_PosList)
        {
            // These boxes are tilted: their local z axis points up.
            var local = box.ToLocal(place with { Y = box.position.Y });
            if (local.X is not (>= -0.5f and <= 0.5f) || local.Y is not (>= -0.5f and <= 0.5f)) continue;
            place.Y = MathF.Max(place.Y, Vector3.Transform(local with { Z = 0.5f }, box.localMatrix).Y);
        }
        return place;
    }

    public Vector3 GetAPathingPos((int X, int Z) cell) => GetAPathingPos(cell.X, cell.Z);

    public bool CanWalk(int i, int j)
    {
        var cells = indexArray;
        return (uint)i < (uint)cells.GetLength(0) && (uint)j < (uint)cells.GetLength(1) && cells[i, j] > 0;
    }

    public bool CanWalk((int X, int Z) cell) => CanWalk(cell.X, cell.Z);

    public bool CanWalk(Vector3 place) => CanWalk(GetAPathingIndex(place));

    /// <summary>Points on the upper side of a box, one square apart.</summary>
    public List<Vector3> GetRectanglePoints(Vector3 size, in Matrix4x4 matrix)
    {
        var nx = (int)(size.X * scale / square);
        var nz = (int)(size.Z * scale / square);
        var points = new List<Vector3>(Math.Max(nx, 0) * Math.Max(nz, 0));
        for (var i = 0; i < nx; i++)
            for (var j = 0; j < nz; j++)
                points.Add(Vector3.Transform(new Vector3((float)i / nx - 0.5f, 0.5f, (float)j / nz - 0.5f), matrix));
        return points;
    }

    private int[,] ReadCells()
    {
        var cells = new int[Math.Max(xLength, 0), Math.Max(yLength, 0)];
        var j = 0;
        foreach (var line in content.AsSpan().Split('\n'))
        {
            if (j >= cells.GetLength(1)) break;
            var digits = content.AsSpan()[line];
            for (var i = 0; i < digits.Length && i < cells.GetLength(0); i++)
                if (char.IsAsciiDigit(digits[i])) cells[i, j] = digits[i] - '0';
            j++;
        }
        return cells;
    }
}
