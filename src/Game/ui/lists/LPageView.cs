namespace Lui;

/// <summary>Pages that each fill a cell. It rests on whole ones.</summary>
public sealed class LPageView : LPagedView
{
    public LPageView() => (autoRelocateSpeed, autoRelocate) = (900, true);
}
