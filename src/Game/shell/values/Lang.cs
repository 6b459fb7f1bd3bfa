/// <summary>The texts of messages that the server gives by number.</summary>
[ForScripts]
public sealed class Lang
{
    public static Lang Instance => field ??= new Lang();

    /// <summary>Empty, with an error line, for a number that the table lacks.</summary>
    public string GetMessage(int id) => ConfigHelper<ConfigSerDataLangTxt>.Default[id]?.Name ?? "";
}
