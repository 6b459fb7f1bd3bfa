/*
 * Runs six steps side by side, each on its own clock, for BornCtrl and DeathCtrl. OnInit must come
 * before the first update, since the steps reach the entity through the controller. Reset loads a
 * table row and restarts all clocks; the owner then calls OnUpdate until it returns true.
 */
namespace MORV.EntityExt;

/// <summary>The steps that a birth and a death have in common. Cameras and skills from the tables only take their time.</summary>
internal sealed class EntityShow
{
    private readonly EntityBornOrDieEffect effect = new();
    private readonly EntityBornOrDieMaterial material = new();
    private readonly EntityBornOrDieAction action = new();
    private readonly EntityBornOrDieBase camera = new();
    private readonly EntityBornOrDieSound sound = new();
    /// <summary>
    /// Sets the least length of the show: DieOutTime for a death, nothing for a birth.
    /// </summary>
    private readonly EntityBornOrDieBase rest = new();
    private readonly EntityBornOrDieBase[] all;

    public EntityShow() => all = [effect, action, camera, sound, rest, material];

    public void OnInit(EntityCtrlBase ctrl)
    {
        foreach (var step in all) step.OnInit(ctrl);
    }

    /// <summary>
    /// A negative duration in the row keeps its step, and so the whole show, from ever finishing.
    /// </summary>
    public void Reset(ConfigSerDataEntityBorn row)
    {
        effect.OnReset(row.BornEffectBeginTime, row.BornEffectDuration, row.BornEffectId, row.BornEffectPos);
        material.OnReset(row.MatBeginTime, row.MatDuration, row.MatId);
        action.OnReset(row.ActionBeginTime, row.ActionDuration, row.ActionId);
        camera.OnReset(row.CameraBeginTime, row.CameraDuration);
        // Sound has no duration, so the show waits for its start but not for its end.
        sound.OnReset(row.SoundBeginTime, row.SoundId);
        rest.OnReset(0, 0);
    }

    public void Reset(ConfigSerDataEntityDie row)
    {
        // Without a position text the effect uses position 0.
        effect.OnReset(row.BornEffectBeginTime, row.BornEffectDuration, row.BornEffectId, null);
        material.OnReset(row.MatBeginTime, row.MatDuration, row.MatId);
        action.OnReset(row.ActionBeginTime, row.ActionDuration, row.ActionId);
        camera.OnReset(row.CameraBeginTime, row.CameraDuration);
        sound.OnReset(row.SoundBeginTime, row.SoundId);
        rest.OnReset(0, row.DieOutTime);
    }

    /// <summary>Updates all steps; true when all have finished. The material step waits until the model has loaded.</summary>
    public bool OnUpdate(float deltaTime, bool hasModel = true)
    {
        // Without a model the result is false even if the other steps are over. The material clock
        // stands still meanwhile: with a start of 500 ms and a model after 2 s, it begins at about
        // 2.5 s.
        var done = hasModel;
        // The &= still updates the later steps when an earlier one is unfinished; && would skip
        // them.
        foreach (var step in all)
            if (step != material || hasModel) done &= step.OnUpdate(deltaTime);
        return done;
    }

    public void OnDispose()
    {
        // Marks the steps as finished without running OnFinish; a running effect is ended.
        foreach (var step in all) step.OnDispose();
    }
}
