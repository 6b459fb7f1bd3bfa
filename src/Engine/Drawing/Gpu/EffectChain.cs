namespace Engine;

/// <summary>Passes a camera's picture through the image effects on its object.</summary>
internal static class EffectChain
{
    /// <summary>Plain copies only count if no other effect runs.</summary>
    public static int Count(Camera camera) =>
        Count(camera, plain: false) is var count and > 0 ? count : Count(camera, plain: true);

    /// <summary>Effects draw alternately into two borrowed pictures; the last one draws into the camera's target.</summary>
    public static void Run(Camera camera, RenderTexture source, int count, DrawTarget target)
    {
        var components = camera.Object.Components;
        var one = count > 1 ? RenderTexture.Borrow(target.Width, target.Height) : null;
        var two = count > 2 ? RenderTexture.Borrow(target.Width, target.Height) : null;
        var last = RenderTexture.StandIn(target);
        var plain = Count(camera, plain: false) == 0;
        for (var i = 0; i < components.Length && count > 0; i++)
        {
            if (!Runs(components[i], plain)) continue;
            var effect = (IImageEffect)components[i];
            count--;
            var into = count == 0 ? last : source == one ? two! : one!;
            try
            {
                effect.Apply(source, into);
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception);
                into.Fill(source);
            }
            source = into;
        }
        // An effect may have disabled a later one that was counted.
        if (count > 0) last.Fill(source);
        one?.Return();
        two?.Return();
        target.Use();
    }

    private static int Count(Camera camera, bool plain)
    {
        var count = 0;
        foreach (var component in camera.Object.Components)
            if (Runs(component, plain)) count++;
        return count;
    }

    private static bool Runs(Component component, bool plain) =>
        component is IImageEffect effect && component.IsRunning && effect.IsPlainCopy == plain;
}
