namespace Engine;

/// <summary>Which of the engine's services run in which part of the frame; <see cref="World.Step"/> gives the order.</summary>
internal static class FrameServices
{
    public static void ReadInput() => Input.Step();

    public static void ReportContacts() => Contacts.Report();

    public static void SendUiEvents() => UiEvents.StepAll();

    public static void StepTweens() => Tween.StepAll();

    public static void StepAnimators() => Animator.StepAll();

    public static void StepAgents() => NavAgent.StepAll();

    public static void StepSounds() => SoundSource.StepAll();

    public static void StepParticles()
    {
        ParticleEmitter.StepAll();
        TrailRenderer.StepAll();
    }

    public static void LayOutUi() => UiFrame.StepAll();

    /// <summary>Forgets all state that outlives its objects.</summary>
    public static void Reset()
    {
        Scenes.Reset();
        Input.Reset();
        ShaderGlobals.Reset();
        Tween.Reset();
        Collisions.Reset();
        SoundMixer.Reset();
        UiFrame.Reset();
    }
}
