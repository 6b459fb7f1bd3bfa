namespace Engine;

/// <summary>Places its children from top to bottom.</summary>
[ForScripts]
public sealed class UiVerticalLayout : UiLineLayout
{
    private protected override int LineAxis => 1;
}
