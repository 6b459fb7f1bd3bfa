namespace Lui;

/// <summary>A view with one page in each cell. It always stops at whole pages.</summary>
public sealed class LPageView : LPagedView
{
    public LPageView() => (autoRelocateSpeed, autoRelocate) = (900, true);
}
