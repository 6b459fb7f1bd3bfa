namespace Engine;

/// <summary>The interface's work at the end of a frame: what moves by itself, then the layout, then the pictures.</summary>
internal static class UiFrame
{
    public static void StepAll()
    {
        UiControl.StepFades();
        UiLayout.StepAll();
        UiScrollView.StepAll();
        // Rows that a list filled while it moved must not be seen before they are arranged.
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
