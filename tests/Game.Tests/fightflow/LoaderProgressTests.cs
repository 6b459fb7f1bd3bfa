/*
 * Drives a loader whose progress the test sets by hand, to pin down when the loading events fire.
 * The constructor subscribes a list and a counter to the dispatcher. A test then changes `Shown`,
 * steps frames and compares what has arrived. The nested loader completes its custom load as soon
 * as it starts, so `Shown` is what holds the load back.
 */
namespace Game.Tests.FightFlow;

public sealed class LoaderProgressTests : Scenes.SceneTest
{
    private readonly List<float> progress = [];
    private readonly SteppedLoader loader;
    private int ends;

    public LoaderProgressTests()
    {
        loader = new SceneObject("Loader").Add<SteppedLoader>();
        CoreDispatcher.AddEventListener<float>(CoreEvent.LOADING_PROGRESS_UPDATE, progress.Add);
        CoreDispatcher.AddEventListener(CoreEvent.LOADING_FINISH, CountEnd);
    }

    public override void Dispose()
    {
        // The delegate made here equals the one made in the constructor, because both have the
        // same list and method.
        CoreDispatcher.RemoveEventListener<float>(CoreEvent.LOADING_PROGRESS_UPDATE, progress.Add);
        CoreDispatcher.RemoveEventListener(CoreEvent.LOADING_FINISH, CountEnd);
        base.Dispose();
    }

    /// <summary>The last step to 1 may be smaller than the smallest one that is reported.</summary>
    [Theory]
    [InlineData(0.5f)]
    [InlineData(0.99999f)]
    [InlineData(1f)]
    public void A_load_ends_two_frames_after_its_progress_is_full(float before)
    {
        loader.Shown = before;
        loader.StartLoader(new LoadingData());
        // A load that starts at 1 would already end during these frames, and the next check would
        // fail.
        if (before < 1) StepFrames(20);
        Assert.Equal(0, ends);
        loader.Shown = 1;
        StepFrames(2);
        Assert.Equal((0, 1f), (ends, progress[^1]));
        StepFrames(10);
        Assert.Equal(1, ends);
        // Holds only if no value was reported twice, however many frames have passed.
        Assert.Equal(progress.Distinct(), progress);
    }

    [Fact]
    public void Scripts_receive_the_loading_events_of_fights_between_servers()
    {
        loader.Shown = 1;
        loader.StartLoader(new LoadingData { addParams = FightData(FightType.CROSS_FIGHT_SINGLE, isSync: true) });
        StepFrames(5);
        Assert.Equal([$"{CoreEvent.LOADING_PROGRESS_UPDATE} 1", CoreEvent.LOADING_FINISH], ScriptEvents);
    }

    private void CountEnd() => ends++;

    /// <summary>Has nothing to load, and reports `Shown` as its progress.</summary>
    private sealed class SteppedLoader : BaseLoader
    {
        public float Shown { get; set; }

        protected override float TotalProgress()
        {
            PreloadProgress();
            return Shown;
        }

        protected override void OnStartLoaderByType() => CompleteCustomLoad();

        protected override void OnCloseLoaderByType() { }
    }
}
