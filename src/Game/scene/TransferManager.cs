namespace MORV.SceneExt;

/// <summary>What heroes become as they rise.</summary>
[ForScripts]
public sealed class TransferManager : Singleton<TransferManager>
{
    private readonly ConfigSerCsv<ConfigSerDataTransferType> _transferTypeConfigs = new("TransferType", true);

    public ConfigSerDataTransferType? GetConfigTransferType(int transferType) => _transferTypeConfigs.Find(transferType);

    /// <summary>How far up; 0 for who hasn't risen.</summary>
    public int GetTranferNum(int transferType) => GetConfigTransferType(transferType)?.TransferNum ?? 0;
}
