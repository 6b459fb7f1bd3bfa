/*
 * Builds an effect's scene object from a template and plays, stops, pauses and speeds up its
 * parts. `Init` makes an empty root, and `SetLevel` fills it with copies of the template's levels,
 * also later when the setting changes. The public methods set `State` or `speed` for the whole
 * picture and pass the levels to private ones, which skip empty slots; `SetLevel` applies both
 * values to new copies. `Park` resets a returned picture, and `Dispose` destroys it.
 */
using MORV.EffectExt;

namespace MORV.EntityExt;

public enum EffectAssetState
{
    /// <summary>
    /// The default of a new picture, so the copies that `Init` makes begin stopped.
    /// </summary>
    Stop,
    Play,
    Pause,
}

/// <summary>The picture of one effect. It contains copies of only those quality levels that may be visible.</summary>
public sealed class EffectAssetWrap : IAssetHandle<Template>
{
    /// <summary>The animation state that every animator of an effect plays.</summary>
    private static readonly int Playing = Animator.HashOf("_fx");

    private SceneObject?[] originals = [];
    /// <summary>
    /// Parallel to `originals`: a slot is null while its level is above the limit or has no usable
    /// original.
    /// </summary>
    private EffectLevelPropsProxy?[] levels = [];
    private float speed = 1;

    public int Id { get; private set; }

    public bool Exists => SceneObject.Exists();

    public SceneObject SceneObject { get; private set; } = null!;

    public EffectAssetState State { get; private set; }

    bool IAssetHandle<Template>.Init(Template asset, int id)
    {
        if (asset.Root.Get<EffectPropsProxy>() is not { } proxy) return false;
        (Id, originals, levels) = (id, proxy.Levels, new EffectLevelPropsProxy?[proxy.Levels.Length]);
        SceneObject = new SceneObject(asset.Name, EffectAssetManager.Instance.AssetCacheRoot);
        SetLevel(EffectAssetManager.Instance.AssetLevel);
        return true;
    }

    /// <summary>Shows the given number of levels, from the simplest on. New levels continue in the state of the others.</summary>
    public void SetLevel(int level)
    {
        for (var i = 0; i < levels.Length; i++)
        {
            // With 4 slots and a level of 2, slots 0 and 1 get copies, while 2 and 3 are destroyed
            // and emptied so that a later rise copies them anew; 0 leaves none.
            if (i >= level)
            {
                levels[i]?.Object.Destroy();
                levels[i] = null;
            }
            else if (levels[i] is null && originals[i]?.Get<EffectLevelPropsProxy>() is not null)
            {
                var copy = originals[i]!.Copy(SceneObject);
                GameLayer.SetLayer(copy, SceneObject.Layer, recursive: true);
                var proxy = levels[i] = copy.Get<EffectLevelPropsProxy>()!;
                proxy.Orders = new SortingOrders(copy);
                // The order matters: `Play` sets the speed to 1, so the stored speed must follow,
                // and pausing comes last because it sets the animators to 0. At speed 2, an
                // animator in a paused copy goes through 1, 2 and 0.
                if (State == EffectAssetState.Stop) Stop(proxy);
                else Play(proxy);
                SetSpeed(proxy, speed);
                if (State == EffectAssetState.Pause) Pause(proxy);
            }
        }
    }

    /// <summary>Attaches the picture in its own size, and moves it to the layer of its parent.</summary>
    public void SetParent(SceneObject parent, Vector3 position)
    {
        SceneObject.SetParent(parent, keepWorldPose: false);
        (SceneObject.LocalPosition, SceneObject.LocalRotation) = (position, Quaternion.Identity);
        // Undoes the scale of the last borrower; whoever wants another must set it after this
        // call, as `Effect` does.
        SceneObject.LocalScale = Vector3.One;
        if (SceneObject.Layer != parent.Layer) GameLayer.SetLayer(SceneObject, parent.Layer, recursive: true);
    }

    /// <summary>A picture that is playing restarts only with `replay`.</summary>
    public void Play(bool replay)
    {
        // A paused picture passes this check and starts from the beginning; `Resume` continues it
        // instead.
        if (!replay && State == EffectAssetState.Play) return;
        (State, speed) = (EffectAssetState.Play, 1);
        foreach (var level in levels) Play(level);
    }

    public void Stop()
    {
        if (State == EffectAssetState.Stop) return;
        State = EffectAssetState.Stop;
        foreach (var level in levels) Stop(level);
    }

    public void Pause()
    {
        if (State != EffectAssetState.Play) return;
        State = EffectAssetState.Pause;
        foreach (var level in levels) Pause(level);
    }

    public void Resume()
    {
        if (State != EffectAssetState.Pause) return;
        State = EffectAssetState.Play;
        foreach (var level in levels)
        {
            foreach (var part in PartsOf(level))
            {
                if (part is Animator animator) animator.Speed = 1;
                else if (part is ParticleEmitter emitter) emitter.Play();
            }
        }
    }

    public void SetAnimatorSpeed(float speed)
    {
        this.speed = speed;
        foreach (var level in levels) SetSpeed(level, speed);
    }

    void IAssetHandle<Template>.Park()
    {
        // The last borrower may have hidden or slowed the picture; the next one gets it active,
        // stopped and at speed 1.
        SceneObject.Active = true;
        SetAnimatorSpeed(1);
        Stop();
        foreach (var level in levels) level?.Orders.Restore();
        SetParent(EffectAssetManager.Instance.AssetCacheRoot, Vector3.Zero);
    }

    void IAssetHandle<Template>.Dispose()
    {
        // The copies are children of this object and go with it; with empty arrays, a later
        // `SetLevel` does nothing.
        SceneObject.Destroy();
        (originals, levels) = ([], []);
    }

    /// <summary>
    /// An empty slot yields an empty span, and null entries match no case in the callers' loops.
    /// </summary>
    private static ReadOnlySpan<Component?> PartsOf(EffectLevelPropsProxy? level) => level is null ? default : level.Components;

    private static void SetSpeed(EffectLevelPropsProxy? level, float speed)
    {
        foreach (var part in PartsOf(level))
        {
            if (part is Animator animator) animator.Speed = speed;
            else if (part is ParticleEmitter emitter) emitter.PlaybackSpeed = speed;
        }
    }

    private static void Play(EffectLevelPropsProxy? level)
    {
        foreach (var part in PartsOf(level))
        {
            switch (part)
            {
                case Animator animator:
                    (animator.Speed, animator.Enabled) = (1, true);
                    animator.Play(Playing);
                    animator.Evaluate(0);
                    break;
                case ParticleEmitter emitter:
                    (emitter.Time, emitter.PlaybackSpeed, emitter.PlaysOnStart) = (0, 1, true);
                    emitter.Play();
                    break;
                case SceneRenderer renderer:
                    renderer.Enabled = true;
                    break;
            }
        }
        // Each start hides the delayed parts again and restarts their waiting time.
        foreach (var delay in level?.Delays ?? []) delay.Begin();
    }

    private static void Stop(EffectLevelPropsProxy? level)
    {
        foreach (var part in PartsOf(level))
        {
            switch (part)
            {
                case Animator animator:
                    animator.Enabled = false;
                    break;
                case ParticleEmitter emitter:
                    // Otherwise it would start again when a hidden parent is shown, or when it returns from there to the cache.
                    emitter.PlaysOnStart = false;
                    emitter.Stop(clear: true);
                    break;
                // A trail would otherwise keep its old points and show them at the next start.
                case SceneRenderer renderer:
                    (renderer as TrailRenderer)?.Clear();
                    renderer.Enabled = false;
                    break;
            }
        }
    }

    /// <summary>
    /// Renderers stay enabled and animators hold their pose at speed 0, so a paused picture remains
    /// on view.
    /// </summary>
    private static void Pause(EffectLevelPropsProxy? level)
    {
        foreach (var part in PartsOf(level))
        {
            if (part is Animator animator) animator.Speed = 0;
            else if (part is ParticleEmitter emitter) emitter.Pause();
        }
    }
}
