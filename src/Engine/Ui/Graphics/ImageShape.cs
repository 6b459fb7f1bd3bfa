using System.Numerics;

namespace Engine;

/// <summary>The ways to fill a rectangle with a sprite.</summary>
internal readonly struct ImageShape(Vector2 min, Vector2 max, Sprite? sprite, uint color)
{
    private const int MostTiles = 4096;

    private readonly Vector4 uv = sprite?.Uv ?? new Vector4(0, 0, 1, 1);

    private Vector2 Size => max - min;

    public ImageShape KeepingAspect()
    {
        if (sprite is null || sprite.Size.X <= 0 || sprite.Size.Y <= 0) return this;
        var scale = Math.Min(Size.X / sprite.Size.X, Size.Y / sprite.Size.Y);
        var (centre, half) = ((min + max) / 2, sprite.Size * (scale / 2));
        return new ImageShape(centre - half, centre + half, sprite, color);
    }

    public void AddWhole(UiMesh mesh) => mesh.AddQuad(min, max, uv, color);

    public void AddBar(UiMesh mesh, int axis, float amount, bool backwards)
    {
        var (from, to) = (Vector2.Zero, Vector2.One);
        if (backwards) from[axis] = 1 - amount;
        else to[axis] = amount;
        if (amount > 0) AddPart(mesh, from, to);
    }

    /// <summary>Fills clockwise from the top.</summary>
    public void AddClock(UiMesh mesh, float amount, bool backwards)
    {
        if (amount <= 0) return;
        if (amount >= 1)
        {
            AddWhole(mesh);
            return;
        }
        // Positions on the edge of the unit square are measured in eighths of a turn from the top: the corners are at 1, 3, 5 and
        // 7.
        var centre = AddCorner(mesh, new Vector2(0.5f), backwards);
        var last = AddCorner(mesh, new Vector2(0.5f, 1), backwards);
        var end = amount * 8;
        for (var next = 1f; ; next += 2)
        {
            var corner = AddCorner(mesh, Rim(Math.Min(next, end)), backwards);
            if (backwards) mesh.AddTriangle(centre, corner, last);
            else mesh.AddTriangle(centre, last, corner);
            last = corner;
            if (next >= end) return;
        }
    }

    public void AddSlices(UiMesh mesh, bool withMiddle)
    {
        if (sprite is null || sprite.Border == Vector4.Zero)
        {
            AddWhole(mesh);
            return;
        }
        var border = FittingBorder();
        Span<Vector2> places = [min, min + new Vector2(border.X, border.Y), max - new Vector2(border.Z, border.W), max];
        Span<Vector2> cuts = stackalloc Vector2[4];
        FindCuts(cuts);
        for (var row = 0; row < 3; row++)
        {
            for (var column = 0; column < 3; column++)
            {
                if (row == 1 && column == 1 && !withMiddle) continue;
                var from = new Vector2(places[column].X, places[row].Y);
                var to = new Vector2(places[column + 1].X, places[row + 1].Y);
                if (to.X > from.X && to.Y > from.Y)
                    mesh.AddQuad(from, to, new Vector4(cuts[column].X, cuts[row].Y, cuts[column + 1].X, cuts[row + 1].Y), color);
            }
        }
    }

    public void AddTiles(UiMesh mesh)
    {
        if (sprite is null || sprite.Size.X < 1 || sprite.Size.Y < 1
            || Size.X * Size.Y / (sprite.Size.X * sprite.Size.Y) > MostTiles)
        {
            AddWhole(mesh);
            return;
        }
        for (var y = 0f; y < Size.Y; y += sprite.Size.Y)
        {
            for (var x = 0f; x < Size.X; x += sprite.Size.X)
            {
                var part = Vector2.Min(sprite.Size, Size - new Vector2(x, y));
                var share = part / sprite.Size;
                var from = min + new Vector2(x, y);
                var cut = uv with { Z = float.Lerp(uv.X, uv.Z, share.X), W = float.Lerp(uv.Y, uv.W, share.Y) };
                mesh.AddQuad(from, from + part, cut, color);
            }
        }
    }

    private static Vector2 Rim(float eighths) => eighths switch
    {
        <= 1 => new Vector2(0.5f + Reach(eighths), 1),
        <= 3 => new Vector2(1, 0.5f + Reach(2 - eighths)),
        <= 5 => new Vector2(0.5f + Reach(4 - eighths), 0),
        <= 7 => new Vector2(0, 0.5f + Reach(eighths - 6)),
        _ => new Vector2(0.5f + Reach(eighths - 8), 1),
    };

    /// <summary>The distance from the middle of the side to the point on it.</summary>
    private static float Reach(float eighths) => MathF.Tan(eighths * MathF.PI / 4) / 2;

    private int AddCorner(UiMesh mesh, Vector2 place, bool mirrored)
    {
        if (mirrored) place.X = 1 - place.X;
        var at = new Vector2(float.Lerp(uv.X, uv.Z, place.X), float.Lerp(uv.Y, uv.W, place.Y));
        var corner = mesh.AddCorner(min + Size * place, at, Color.White);
        mesh[corner].Color = color;
        return corner;
    }

    private void AddPart(UiMesh mesh, Vector2 from, Vector2 to)
    {
        var (left, bottom) = (float.Lerp(uv.X, uv.Z, from.X), float.Lerp(uv.Y, uv.W, from.Y));
        var (right, top) = (float.Lerp(uv.X, uv.Z, to.X), float.Lerp(uv.Y, uv.W, to.Y));
        mesh.AddQuad(min + Size * from, min + Size * to, new Vector4(left, bottom, right, top), color);
    }

    /// <summary>Borders that are wider than the rectangle are reduced to fit.</summary>
    private Vector4 FittingBorder()
    {
        var border = sprite!.Border;
        var (across, up) = (border.X + border.Z, border.Y + border.W);
        var (fitX, fitY) = (across > Size.X ? Size.X / across : 1, up > Size.Y ? Size.Y / up : 1);
        return new Vector4(border.X * fitX, border.Y * fitY, border.Z * fitX, border.W * fitY);
    }

    private void FindCuts(Span<Vector2> cuts)
    {
        var border = sprite!.Border;
        var pixel = new Vector2(uv.Z - uv.X, uv.W - uv.Y) / sprite.Size;
        (cuts[0], cuts[3]) = (new Vector2(uv.X, uv.Y), new Vector2(uv.Z, uv.W));
        cuts[1] = cuts[0] + new Vector2(border.X, border.Y) * pixel;
        cuts[2] = cuts[3] - new Vector2(border.Z, border.W) * pixel;
    }
}
