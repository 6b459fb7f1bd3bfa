/// <summary>Texts for message numbers of the server.</summary>
[ForScripts]
public sealed class Lang
{
    public static Lang Instance => field ??= new Lang();

    /// <summary>Empty for an unknown number, which is logged.</summary>
    public string GetMessage(int id) => ConfigHelper<ConfigSerDataLangTxt>.Default[id]?.Name ?? "";
}
