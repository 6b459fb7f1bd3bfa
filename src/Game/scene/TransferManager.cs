namespace MORV.SceneExt;

/// <summary>The stages that a hero's class can rise to.</summary>
[ForScripts]
public sealed class TransferManager : Singleton<TransferManager>
{
    private readonly ConfigSerCsv<ConfigSerDataTransferType> _transferTypeConfigs = new("TransferType", true);

    public ConfigSerDataTransferType? GetConfigTransferType(int transferType) => _transferTypeConfigs.Find(transferType);

    /// <summary>The number of the stage; 0 for an unknown one.</summary>
    public int GetTranferNum(int transferType) => GetConfigTransferType(transferType)?.TransferNum ?? 0;
}
