/// <summary>The loader of every ordinary change of scene.</summary>
public class NormalLoader : BaseLoader
{
    protected override float TotalProgress() => 0.5f * LoadLevelProgress() + 0.5f * PreloadProgress();

    protected override void OnStartLoaderByType() => CompleteCustomLoad();

    protected override void OnCloseLoaderByType() { }
}
