namespace Lui;

/// <summary>Marks the objects of cells, so that the copy of a list knows those of its original.</summary>
internal sealed class ListCellMark : Component;
