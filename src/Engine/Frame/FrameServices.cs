namespace Engine;

/// <summary>Which of the engine's services run in which part of the frame; <see cref="World.Step"/> gives the order.</summary>
internal static class FrameServices
{
    public static void ReadInput() { }

    public static void ReportContacts() => Collisions.ReportContacts();

    public static void SendUiEvents() => UiEvents.StepAll();

    public static void StepTweens() { }

    public static void StepAnimators() { }

    public static void StepAgents() => NavAgent.StepAll();

    public static void StepParticles() { }

    public static void LayOutUi() => UiFrame.StepAll();

    /// <summary>Forgets all state that outlives its objects.</summary>
    public static void Reset()
    {
        Scenes.Reset();
        Collisions.Reset();
        UiFrame.Reset();
    }
}
