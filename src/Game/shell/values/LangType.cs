/// <summary>
/// Languages known to scripts; LanguageManager.GetLangType answers Cn in each case.
/// </summary>
[ForScripts]
public enum LangType
{
    None = 0,
    Cn = 1,
}
