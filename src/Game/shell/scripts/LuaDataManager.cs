/*
 * Asks the script function GetLuaData, passing the kind's number first and the details after it.
 * Ask turns the first result into text; if there is none or the script fails, it logs that and
 * returns an empty text. GetLookPhase then parses the text.
 */
using System.Globalization;

/// <summary>Reads single values from the scripts. An unusable result is logged, and the caller gets a neutral value.</summary>
public sealed class LuaDataManager : Singleton<LuaDataManager>
{
    private const string Question = "GetLuaData";

    public string GetItemName(int typeId) => Ask((int)GetLuaDataType.ITEM_NAME, typeId);

    public string GetGangId() => Ask((int)GetLuaDataType.GANG_ID);

    public int GetLookPhase(int lookId, int lookLvl)
    {
        var answer = Ask((int)GetLuaDataType.LOOK_PHASE, lookId, lookLvl);
        if (int.TryParse(answer, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var phase)) return phase;
        // Ask has logged its own failures before it returns an empty text, so they aren't logged
        // twice.
        if (answer.Length > 0)
            EngineLog.Error($"{Question} gives \"{answer}\" for the phase of look {lookId}, which is no number.");
        return 0;
    }

    private string Ask(params ReadOnlySpan<object?> arguments)
    {
        try
        {
            // CallFunction returns null for a call without arguments, so the kind must always be
            // passed.
            if (LuaScrManager.Instance.CallFunction(Question, arguments) is [{ } answer, ..])
                return Convert.ToString(answer, CultureInfo.InvariantCulture)!;
            EngineLog.Error($"{Question} gives nothing for the kind {arguments[0]}.");
        }
        catch (Exception error) when (error is LuaException or ScriptArgumentException)
        {
            EngineLog.Error(error.Message);
        }
        return "";
    }
}
