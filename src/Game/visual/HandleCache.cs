using System.Runtime.InteropServices;

namespace MORV.EntityExt;

/// <summary>An asset or a copy of one, for one user at a time.</summary>
internal interface IAssetHandle<in TAsset>
{
    int Id { get; }

    /// <summary>A handle that is lent out can lose its object: a panel or scene that is destroyed takes along what stood in it.</summary>
    bool Exists { get; }

    /// <summary>False when the asset lacks what its kind must have; nothing of it may be left then.</summary>
    bool Init(TAsset asset, int id);

    /// <summary>Its user is done with it; the next one finds it as if it were new.</summary>
    void Park();

    void Dispose();
}

/// <summary>
/// Lends out assets by their numbers. What comes back waits for the next user until a scene begins that doesn't name it. Each handle
/// holds one load of its asset.
/// </summary>
internal sealed class HandleCache<THandle, TAsset>(AssetType type, string errorPrefix)
    where THandle : class, IAssetHandle<TAsset>, new()
    where TAsset : Asset
{
    private readonly Dictionary<int, List<THandle>> idle = [];
    private readonly HashSet<int> unknown = [];

    /// <summary>Lent or idle.</summary>
    public List<THandle> All { get; } = [];

    /// <summary>Answers inside the call if it can, and never when there is no such asset: that is logged.</summary>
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

    /// <summary>Takes out the handles whose object was destroyed, also those that never come back.</summary>
    public void ForgetDestroyed()
    {
        for (var i = All.Count - 1; i >= 0; i--)
            if (!All[i].Exists) Forget(All[i]);
    }

    /// <summary>Frees what waits and is not named, then sees to it that one of each named kind waits.</summary>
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

    /// <summary>Gives back the handle's load, once.</summary>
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

    /// <summary>Apart, so that asking for what is missing leaves no garbage.</summary>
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

    /// <summary>Whether a file list names it. What is missing is asked for again and again, so it is reported once.</summary>
    private bool IsKnown(int id)
    {
        if (unknown.Contains(id)) return false;
        if (ResourceManager.Instance.IsKnown(type, NameOf(id))) return true;
        unknown.Add(id);
        LogFailure(id);
        return false;
    }

    private void LogFailure(int id) => GameLogManager.Instance.LogError(GameLogDefine.Default, $"{errorPrefix}{id}) Init Failure");
}
