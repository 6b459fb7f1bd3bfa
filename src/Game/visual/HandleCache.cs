using System.Runtime.InteropServices;

namespace MORV.EntityExt;

/// <summary>An asset, or a copy of it, for one user at a time.</summary>
internal interface IAssetHandle<in TAsset>
{
    int Id { get; }

    /// <summary>Whether the handle's object still exists: a panel or scene that is destroyed takes its objects along.</summary>
    bool Exists { get; }

    /// <summary>False if the asset lacks required parts; the method must then leave nothing behind.</summary>
    bool Init(TAsset asset, int id);

    /// <summary>Called when the user returns the handle. The next user must find it like new.</summary>
    void Park();

    void Dispose();
}

/// <summary>
/// Lends out assets by their ids. Returned handles are reused until a scene begins that doesn't list their asset. Each handle
/// holds one load of its asset.
/// </summary>
internal sealed class HandleCache<THandle, TAsset>(AssetType type, string errorPrefix)
    where THandle : class, IAssetHandle<TAsset>, new()
    where TAsset : Asset
{
    private readonly Dictionary<int, List<THandle>> idle = [];
    private readonly HashSet<int> unknown = [];

    /// <summary>All handles, lent or idle.</summary>
    public List<THandle> All { get; } = [];

    /// <summary>Whether `Get` calls back before returning, since each handle keeps its asset loaded.</summary>
    public bool HasLoaded(int id) => All.Exists(handle => handle.Id == id);

    /// <summary>
    /// Calls back before returning if an idle handle exists. Without such an asset it logs an error and never calls back.
    /// </summary>
    public void Get(int id, Action<THandle> callback)
    {
        var waiting = IdleOf(id);
        if (waiting.Count == 0)
        {
            Load(id, callback);
            return;
        }
        var handle = waiting[^1];
        waiting.RemoveAt(waiting.Count - 1);
        callback(handle);
    }

    public void Reclaim(THandle handle)
    {
        if (!handle.Exists)
        {
            Forget(handle);
            return;
        }
        handle.Park();
        IdleOf(handle.Id).Add(handle);
    }

    /// <summary>Removes the handles whose object was destroyed, including lent ones that will never return.</summary>
    public void ForgetDestroyed()
    {
        for (var i = All.Count - 1; i >= 0; i--)
            if (!All[i].Exists) Forget(All[i]);
    }

    /// <summary>Frees idle handles that aren't listed, then loads one idle handle for each listed id.</summary>
    public void Preload(List<int>? ids, ReadOnlySpan<int> kept = default)
    {
        ForgetDestroyed();
        foreach (var (id, waiting) in idle)
        {
            if (waiting.Count == 0 || ids?.Contains(id) is true || kept.Contains(id)) continue;
            foreach (var handle in waiting)
            {
                handle.Dispose();
                All.Remove(handle);
            }
            ResourceManager.Instance.UnloadAsset(type, NameOf(id), waiting.Count);
            waiting.Clear();
        }
        foreach (var id in CollectionsMarshal.AsSpan(ids))
            if (IdleOf(id).Count == 0) Load(id, Reclaim);
    }

    /// <summary>Removes the handle and unloads its asset, once.</summary>
    private void Forget(THandle handle)
    {
        if (All.Remove(handle)) ResourceManager.Instance.UnloadAsset(type, NameOf(handle.Id));
    }

    private string NameOf(int id) => ResourceManager.Instance.GetAssetName(type, id);

    private List<THandle> IdleOf(int id)
    {
        if (!idle.TryGetValue(id, out var waiting)) idle[id] = waiting = [];
        return waiting;
    }

    private void Load(int id, Action<THandle> callback)
    {
        if (IsKnown(id)) LoadKnown(id, callback);
    }

    /// <summary>A method of its own, so that a request for an unknown asset allocates no closure.</summary>
    private void LoadKnown(int id, Action<THandle> callback) =>
        ResourceManager.Instance.LoadAsset<TAsset>(type, NameOf(id), asset =>
        {
            var handle = new THandle();
            if (asset is null || !handle.Init(asset, id))
            {
                ResourceManager.Instance.UnloadAsset(type, NameOf(id));
                LogFailure(id);
                return;
            }
            All.Add(handle);
            callback(handle);
        });

    /// <summary>
    /// Whether a file list contains the asset. A missing asset is requested again and again, but reported only once.
    /// </summary>
    private bool IsKnown(int id)
    {
        if (unknown.Contains(id)) return false;
        if (ResourceManager.Instance.IsKnown(type, NameOf(id))) return true;
        unknown.Add(id);
        LogFailure(id);
        return false;
    }

    private void LogFailure(int id) =>
        GameLogManager.Instance.LogError(GameLogDefine.Default, $"{errorPrefix}{id}) Init Failure");
}
