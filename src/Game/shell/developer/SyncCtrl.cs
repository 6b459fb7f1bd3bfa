namespace Assets.Scripts.Entity.Sync;

/// <summary>A name that is kept; nothing is behind it.</summary>
public sealed class SyncCtrl;
