namespace Assets.Scripts.Entity.Sync;

/// <summary>An empty class, kept for its name.</summary>
public sealed class SyncCtrl;
