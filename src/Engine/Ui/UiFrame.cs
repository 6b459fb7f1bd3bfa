namespace Engine;

/// <summary>The interface's work at the end of a frame: what moves by itself, then the layout, then the pictures.</summary>
internal static class UiFrame
{
    public static void StepAll()
    {
        UiControl.StepFades();
        UiLayout.StepAll();
        Canvas.DrawAll();
    }

    public static void Reset()
    {
        UiEvents.Reset();
        UiControl.Reset();
        UiLayout.Reset();
    }
}
