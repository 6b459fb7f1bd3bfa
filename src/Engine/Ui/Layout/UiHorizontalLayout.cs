namespace Engine;

/// <summary>Places its children from left to right.</summary>
[ForScripts]
public sealed class UiHorizontalLayout : UiLineLayout
{
    private protected override int LineAxis => 0;
}
