/*
 * Stages the showcase of a lion in a fight and checks that the camera comes near it and that the
 * timers stand still meanwhile. The tour swaps to the fight, adds a hero and an enemy lion, and
 * starts ShowImportantEntity on the lion's own object with the settings of stage 1. Between
 * pictures it steps frames and gathers the camera's distances and the pause flag. These go back as
 * the result of the callback, and the assertions judge them after the scene host returns.
 */
using Tours.Scenes;

namespace Tours;

/// <summary>The stone lion is shown as the sample game's table says.</summary>
public sealed class ShowcaseTour
{
    private const int Fight = 2002, Lion = 1003;

    [Fact]
    public void The_stone_lion_is_shown_while_the_fight_stands_still()
    {
        var (ways, isPaused, isPausedAfter) = SceneHost.Show(SampleGame.OpenAtLogin, static () =>
        {
            var scenes = ScenesManager.Instance;
            scenes.SwapScene(Fight, 0,
                [0, Array.Empty<p_player>(), Array.Empty<p_kvi>(), (int)FightType.SINGLE_NORMAL, false, null]);
            Player.Await(() => scenes.IsInFight && World.Find("LoadingPanel") is null, "the court");

            var role = scenes.currentScene!.AddEntity(new EntityData
            {
                gid = 1,
                entityType = EntityType.Role,
                camp = EntityCampMask.Self,
                modelId = 1001,
                bodySkinId = 1001,
                bodyMatId = 1001,
            })!;
            role.position = new Vector3(0, 0, -6);
            // The table's entry is overwritten before AddEntity reads it: aiId 0 and no bornParam
            // replace whatever the table holds, and the lion stands about 14 units from the hero
            // at (0, 0, -6).
            var data = ScenesManager.GetSceneEntityConfig(Lion)!;
            (data.configId, data.camp, data.aiId, data.bornParam) = (Lion, EntityCampMask.Enemy, 0, null);
            (data.bornPos, data.bornFace) = (new Vector3(2, 0.3f, 8), 180);
            var lion = scenes.currentScene.AddEntity(data)!;
            var cameras = CameraSmoothManager.Instance;
            cameras.SetCameraFollowMainTarget(role.transform);
            cameras.SetCameraFollowImme(role.position, SurroundingsScene.View);
            for (var i = 0; i < 60; i++) World.StepUnseen();
            SceneHost.Picture("showcase-before");

            var stage = scenes.GetConfigEntityStage(1)!;
            var showcase = lion.sceneObject.GetOrAdd<ShowImportantEntity>();
            showcase.SetMonsterUIModelData(data.modelId, data.bodySkinId, data.bodyMatId);
            showcase.StartFrame(
                stage.ShowStageEffect, stage.ShowStageDes, stage.ShowStage, stage.Voice, stage.Delay / 1000f, isDispose: true);
            var ways = new List<float>();
            // Starts true and is and-ed with the flag of rounds 0 to 3, so a single running moment
            // among them leaves it false for good.
            var isPaused = true;
            for (var i = 0; i < 7; i++)
            {
                for (var frame = 1; frame < 30; frame++) World.StepUnseen();
                SceneHost.Picture($"showcase{i}", 1);
                ways.Add(Vector3.Distance(Camera.Main!.Object.Position, lion.position));
                // The showcase ends about the time of the last pictures.
                if (i < 4) isPaused &= CTimerManager.Instance.isPause;
                // Only the third round, while the showcase still runs, goes on to the key press.
                // Escape is held during one step, so that a frame sees it.
                if (i != 2) continue;
                // The banner would cover the question, which would stay open in the fight.
                Input.Press(Key.Escape);
                World.StepUnseen();
                Input.Release(Key.Escape);
                Assert.Null(World.Find("AlertBox"));
            }
            for (var frame = 0; frame < 60; frame++) World.StepUnseen();
            SceneHost.Picture("showcase-after");
            return (ways, isPaused, CTimerManager.Instance.isPause);
        });
        // One near sample is enough, because the camera may be elsewhere in the other rounds.
        Assert.True(ways.Min() < 10, string.Join(" ", ways));
        Assert.Equal((true, false), (isPaused, isPausedAfter));
    }
}
