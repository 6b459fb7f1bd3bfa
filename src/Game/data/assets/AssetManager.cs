/*
 * Keeps one handle per bundle name and brings it from request to loaded content. LoadAsset and
 * LoadScene request the dependencies first, then the bundle itself, and Load either opens it at
 * once or puts its name in the queue. OnLateStep starts an idle queue, and LoadInBackground works
 * through it. Both ways end in FinishLoading, which answers the waiting callbacks. A handle moves
 * from Initialized through Standby and Loading to Loaded, and a release can set it to Unload at
 * any point, which the background routine checks after waiting.
 */
using GameUpdate;

namespace GameLoad;

/// <summary>
/// Opens bundles, counts their users and closes a bundle with its last user. Bundles that load over several frames do so one at a
/// time, in the order of their first request.
/// </summary>
public sealed class AssetManager : Component
{
    private readonly Dictionary<string, AssetWrap> _AssetList = [];
    /// <summary>
    /// Holds names, not handles. If a queued bundle is released and requested again, the new handle
    /// takes over the place of the old one; if it is only released, the name is skipped.
    /// </summary>
    private readonly Queue<string> _AsyncLoadQueue = [];
    private readonly HashSet<string> _SoundScenes = [];

    /// <summary>Whether a bundle is loading in the background right now.</summary>
    public bool IsQueueLoading { get; private set; }

    public void LoadAsset(AssetPathWrap assetPathWrap, Action<AssetWrap>? onLoaded)
    {
        // Only the list of this path is walked, so a dependency's own dependencies are loaded only
        // if they are listed here, too. UnloadAsset walks the same list.
        LoadDependencies(assetPathWrap);
        Load(Take<GeneralAssetWrap>(assetPathWrap), onLoaded);
    }

    public void LoadScene(AssetPathWrap assetPathWrap, string sceneName, Action<AssetWrap>? onLoaded)
    {
        LoadDependencies(assetPathWrap);
        var handle = Take<SceneAssetWrap>(assetPathWrap);
        // The bundle may already be known under another type of handle, hence the check. The name
        // must be set before Load, which may read the content at once.
        if (handle is SceneAssetWrap scene) scene.SceneName = sceneName;
        Load(handle, onLoaded);
    }

    /// <summary>Whether a scene's bundle can be read completely. It is read for this check once a run.</summary>
    public bool IsSceneSound(AssetPathWrap assetPathWrap)
    {
        if (_SoundScenes.Contains(assetPathWrap.assetLoadPath)) return true;
        try
        {
            Bundle.Check(assetPathWrap.assetLoadPath);
            // Only success is remembered, so a scene that failed is read again at the next check.
            // Add returns true here, as the path was not in the set.
            return _SoundScenes.Add(assetPathWrap.assetLoadPath);
        }
        catch (Exception exception) when (exception is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            ReportDamage(assetPathWrap.assetNameWithExtension, assetPathWrap.assetLoadPath, exception);
            return false;
        }
    }

    public void UnloadAsset(AssetPathWrap assetPathWrap, int num)
    {
        // Every load adds one reference to the bundle and to each dependency, so after two loads a
        // num of 2 gives all of them back. If the bundle is unknown, its dependencies stay
        // untouched.
        if (!Release(assetPathWrap.assetNameWithExtension, num) || assetPathWrap.dependencies is null) return;
        foreach (var dependency in assetPathWrap.dependencies)
            if (dependency is not null) Release(dependency.assetNameWithExtension, num);
    }

    public Asset? GetLoadedAsset(AssetPathWrap assetPathWrap, string itemName) => Find(assetPathWrap)?.GetAsset(itemName);

    public Asset? GetLoadedAsset(AssetPathWrap assetPathWrap) => Find(assetPathWrap)?.GetMainAsset();

    public Asset[]? GetLoadedAssets(AssetPathWrap assetPathWrap) => Find(assetPathWrap)?.GetAllAsset();

    /// <summary>
    /// An unknown bundle counts as finished, so a caller that polls for 1 also stops when the
    /// handle has been released. A bundle that still waits gives 0.
    /// </summary>
    public float GetLoadingProgress(AssetPathWrap assetPathWrap) => Find(assetPathWrap) switch
    {
        null or { LoadState: LoadState.Loaded } => 1,
        { LoadState: LoadState.Loading } loading => loading.LoadingProgress,
        _ => 0,
    };

    public LoadState GetAssetLoadState(AssetPathWrap assetPathWrap) => Find(assetPathWrap)?.LoadState ?? LoadState.NoneForTest;

    /// <summary>
    /// Gives -1 for a bundle without a handle.
    /// </summary>
    public int GetAssetReferencedCount(AssetPathWrap assetPathWrap) => Find(assetPathWrap)?.ReferencedCount ?? -1;

    public string GetInfo() => $"Loaded Asset:{_AssetList.Count} ";

    protected override void OnLateStep()
    {
        if (!IsQueueLoading && _AsyncLoadQueue.Count > 0) TryLoadAssetBundle();
    }

    protected override void OnDestroy()
    {
        foreach (var handle in _AssetList.Values) Unload(handle);
        _AssetList.Clear();
    }

    private AssetWrap? Find(AssetPathWrap path) => _AssetList.GetValueOrDefault(path.assetNameWithExtension);

    /// <summary>
    /// The type matters only for a new handle; a known one is returned as it is. The reference is
    /// counted in Load, not here.
    /// </summary>
    private AssetWrap Take<T>(AssetPathWrap path) where T : AssetWrap, new()
    {
        if (Find(path) is { } known) return known;
        var handle = new T();
        handle.Init(path);
        _AssetList[path.assetNameWithExtension] = handle;
        return handle;
    }

    private void LoadDependencies(AssetPathWrap path)
    {
        if (path.dependencies is null) return;
        foreach (var dependency in path.dependencies)
            if (dependency is not null) Load(Take<GeneralAssetWrap>(dependency), null);
    }

    private void Load(AssetWrap handle, Action<AssetWrap>? onLoaded)
    {
        // Counted before anything loads, since the callback may release the handle right away.
        handle.ReferencedCount++;
        if (handle.LoadState == LoadState.Initialized)
        {
            // Leaving Initialized ensures that later requests only add a reference and a callback,
            // and don't load again.
            handle.LoadState = LoadState.Standby;
            if (handle.LoadType == LoadType.Sync) LoadAtOnce(handle);
            else if (!_AsyncLoadQueue.Contains(handle.AssetPathWithExtension))
                _AsyncLoadQueue.Enqueue(handle.AssetPathWithExtension);
        }
        if (onLoaded is null) return;
        // After a synchronous load the handle is already Loaded, so the callback runs before Load
        // returns, and its exceptions reach the caller.
        if (handle.LoadState == LoadState.Loaded) onLoaded(handle);
        else handle.OnLoaded.Add(onLoaded);
    }

    private static void LoadAtOnce(AssetWrap handle)
    {
        try
        {
            handle.AssetBundle = Bundle.Open(handle.AssetLoadPath);
            handle.LoadState = LoadState.Loading;
            handle.LoadRequest();
        }
        catch (Exception exception) when (exception is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            ReportDamage(handle.AssetPathWithExtension, handle.AssetLoadPath, exception);
            // FinishLoading takes any other state for a release and would drop the callbacks, so a
            // failed handle must be Loading, too.
            handle.LoadState = LoadState.Loading;
        }
        FinishLoading(handle);
    }

    private void TryLoadAssetBundle()
    {
        // Stays false if the queue turns out to be empty, so that OnLateStep can start it again
        // later.
        IsQueueLoading = false;
        while (_AsyncLoadQueue.TryDequeue(out var name))
        {
            if (!_AssetList.TryGetValue(name, out var handle)) continue;
            IsQueueLoading = true;
            StartRoutine(LoadInBackground(handle));
            return;
        }
    }

    private IEnumerator<Wait> LoadInBackground(AssetWrap handle)
    {
        var opening = Bundle.OpenInBackground(handle.AssetLoadPath);
        yield return Wait.Until(opening);
        var bundle = opening.Bundle;
        // The handle was released while its bundle was opening. Unload had no bundle to close
        // then, so it is closed here.
        if (handle.LoadState != LoadState.Standby)
        {
            bundle?.Close(destroyAssets: true);
        }
        else
        {
            handle.LoadState = LoadState.Loading;
            handle.AssetBundle = bundle;
            if (bundle is null)
            {
                ReportDamage(handle.AssetPathWithExtension, handle.AssetLoadPath, opening.Failure);
            }
            else
            {
                var content = StartRoutine(handle.AsyncLoadRequest());
                if (!content.IsDone) yield return Wait.Until(content);
            }
            FinishLoading(handle);
        }
        // Has to run after success, failure and release alike: otherwise IsQueueLoading would stay
        // true and the queue would stand still.
        TryLoadAssetBundle();
    }

    /// <summary>
    /// Reports a damaged bundle. Its requests are still answered, without content, since callers wait for that.
    /// </summary>
    private static void ReportDamage(string name, string path, Exception? reason)
    {
        GameLogManager.Instance.LogError(GameLogDefine.Default, $"The bundle {name} cannot be read: {reason?.Message}");
        // Only these exceptions point to bad content. Others, such as a denied access or a missing
        // file, are just logged.
        if (reason is InvalidDataException or EndOfStreamException) UpgradeFolder.DropDamaged(path);
    }

    private static void FinishLoading(AssetWrap handle)
    {
        // Must come before the bundle is closed and its reference cleared below.
        if (handle.AssetBundle is { IsDamaged: true }) UpgradeFolder.DropDamaged(handle.AssetLoadPath);
        if (handle.LoadState != LoadState.Loading)
        {
            Unload(handle);
            return;
        }
        // The loaded assets survive this close, so the handle can be Loaded without having a
        // bundle.
        if (handle.UnloadType == UnloadType.False)
        {
            handle.AssetBundle?.Close(destroyAssets: false);
            handle.AssetBundle = null;
        }
        // Set before the callbacks run, so that a request made inside one is answered directly
        // instead of joining the list.
        handle.LoadState = LoadState.Loaded;
        // The list of a loaded handle no longer grows. If a callback releases the handle, the remaining callbacks are dropped.
        for (var i = 0; i < handle.OnLoaded.Count; i++)
        {
            try
            {
                handle.OnLoaded[i](handle);
            }
            catch (Exception exception)
            {
                // An exception in one callback must not stop the others and the queue.
                EngineLog.Exception(exception);
            }
        }
        handle.OnLoaded.Clear();
    }

    private bool Release(string name, int num)
    {
        if (!_AssetList.TryGetValue(name, out var handle))
        {
            GameLogManager.Instance.LogError(GameLogDefine.Default, "Try unload inexistent asset :" + name);
            return false;
        }
        // The count can't be pushed below zero by asking for too much: with 2 references and a num
        // of 5, only 2 are taken and the handle is unloaded.
        if (handle.ReferencedCount < num)
        {
            num = handle.ReferencedCount;
            GameLogManager.Instance.LogError(GameLogDefine.Default,
                $"Try unload more asset :{num}/{handle.ReferencedCount},{name}");
        }
        handle.ReferencedCount -= num;
        // True means that the name was known, not that the bundle was closed, so UnloadAsset also
        // gives back the dependencies of a bundle that stays in use.
        if (handle.ReferencedCount > 0) return true;
        Unload(handle);
        _AssetList.Remove(name);
        return true;
    }

    private static void Unload(AssetWrap handle)
    {
        // The state tells a background load still in progress that its handle is gone. Removing
        // the handle from _AssetList is left to the callers.
        handle.LoadState = LoadState.Unload;
        handle.UnloadHandle();
        handle.AssetBundle?.Close(destroyAssets: true);
        handle.AssetBundle = null;
        handle.OnLoaded.Clear();
    }
}
