/*
 * Asks for three scenes without a frame between the requests, waits in real time until loading
 * ends, and compares the scenes noted by the enter event with the last one asked for. The listener
 * goes away before the closing picture, so the list covers just the loading.
 */
using Tours.Scenes;

namespace Tours;

/// <summary>The sample game's own scenes, changed in a hurry.</summary>
public sealed class SceneChangeTour
{
    private const int Court = 3001, Town = 1001;

    [Fact]
    public void After_three_scene_changes_in_one_frame_only_the_last_scene_is_shown()
    {
        var seen = SceneHost.Show(SampleGame.OpenAtLogin, static () =>
        {
            var scenes = ScenesManager.Instance;
            var seen = new List<int>();
            CoreDispatcher.AddEventListener(CoreEvent.SCENE_ENTER_SCENE, Note);
            foreach (var scene in new[] { Court, SceneId.Login, Town }) scenes.SwapScene(scene);
            Player.Await(static () => World.Find("LoadingPanel/Center/Bg/ProgressBar")?.Get<UiImage>()!.FillAmount > 0,
                "the progress");
            SceneHost.Picture("change-loading");
            Player.Await(() => !scenes.IsLoading, "the town");
            // The panel is awaited apart from IsLoading, because it may outlast the loading and
            // would then cover the town in the picture.
            Player.Await(static () => World.Find("LoadingPanel") is null, "a look at it");
            CoreDispatcher.RemoveEventListener(CoreEvent.SCENE_ENTER_SCENE, Note);
            var camera = CameraManager.Instance.mainCamera!;
            camera.Object.Position = new Vector3(0, 9, -6);
            camera.Object.Angles = new Vector3(28, 0, 0);
            camera.Clear = ClearMode.Sky;
            SceneHost.Picture("change-town", 30);
            return seen;

            void Note() => seen.Add(ScenesManager.Instance.GetCurrentSceneID());
        });
        Assert.Equal([Town], seen);
    }
}
