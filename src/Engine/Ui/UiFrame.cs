namespace Engine;

/// <summary>The interface's work at the end of a frame: movements, then the layout, then the pictures.</summary>
internal static class UiFrame
{
    public static void StepAll()
    {
        UiControl.StepFades();
        UiLayout.StepAll();
        UiScrollView.StepAll();
        // Rows that a list has filled while moving must be arranged before they are visible.
        UiLayout.StepAll();
        Canvas.DrawAll();
    }

    public static void Reset()
    {
        Canvas.ForgetAll();
        UiEvents.Reset();
        UiControl.Reset();
        UiScrollView.Reset();
        UiLayout.Reset();
    }
}
