namespace UIHud;

/// <summary>A kind of plate part.</summary>
/// <param name="PoolCap">How many idle parts the pool keeps.</param>
/// <param name="Row">Rows are arranged from bottom to top; an empty row takes no room.</param>
/// <param name="Pieces">Pieces with their own canvases, so that equal pieces of all plates are drawn together.</param>
internal sealed record HudPartKind(Func<HudElementBase> Make, int PoolCap, int Row, params HudPiece[] Pieces)
{
    private static readonly HudPiece[] Whole = [new(HudPiece.WholePart, 0)];

    /// <summary>Indexed by <see cref="HUD_UPDATE_ELEMENT"/>, which is also the order of the templates.</summary>
    public static readonly HudPartKind[] All =
    [
        new(static () => new HudElementHeroHp(), 5, 0),
        new(static () => new HudElementMonsterHp(), 30, 0),
        new(static () => new HudElementNpcTaskTag(), 5, 7),
        new(static () => new HudElementName(), 20, 1, new(1, 1), new(2, 2), new(3, 3), new(4, 4)),
        new(static () => new HudElementGangName(), 20, 3),
        new(static () => new HudElementTimeCount(), 5, 6),
        new(static () => new HudElementNickName(), 20, 5, new(0, 1, IsImage: true), new(1, 2)),
        new(static () => new HudElementTeamer(), 5, 7, new HudPiece(HudPiece.WholePart, 0, IsImage: true)),
        new(static () => new HudElementNpcChat(), 10, 7, new(0, 1), new(1, 2)),
        new(static () => new HudElementSlider(), 0, 4),
        new(static () => new HudElementBuffIconList(), 5, 2),
        new(static () => new HudElementDropName(), 30, 1, new(0, 1), new(1, 2)),
        new(static () => new HudElementTreasureZone(), 30, 8, new HudPiece(HudPiece.WholePart, 0, TakesClicks: true)),
    ];

    public HudPiece[] Pieces { get; } = Pieces.Length > 0 ? Pieces : Whole;
}

/// <summary>A piece of a part, on one of the canvases of its kind. Canvases with higher numbers are drawn later.</summary>
/// <param name="Element">The index in the template's element list; `WholePart` for the part itself.</param>
internal readonly record struct HudPiece(int Element, int Layer, bool TakesClicks = false, bool IsImage = false)
{
    public const int WholePart = -1;
}
